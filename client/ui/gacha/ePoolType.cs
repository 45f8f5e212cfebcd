namespace LanternDrift.Client;

/// <summary>The <c>Type</c> of a lottery's row.</summary>
public enum ePoolType { Regular = 1, Daily, Beginner, Event }
