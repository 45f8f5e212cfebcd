namespace LanternDrift.Engine.Drawing;

/// <summary>What quad.frag can paint. A pass draws the kinds in this order: wide and soft below small and sharp.</summary>
public enum QuadKind { Fill, Area, Cast, Trail, Disc, Bubble, Arc, Ring, Bolt, Spark, Plus, Arrow, Bar, Dark }
