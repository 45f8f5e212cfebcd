namespace LanternDrift.Engine.Drawing;

/// <summary>What can be painted on a quad, in the order of quad.frag.</summary>
public enum QuadKind { Disc, Ring, Trail, Bar, Spark, Area, Cast, Fill, Arc, Bubble, Plus, Arrow, Bolt, Dark }
