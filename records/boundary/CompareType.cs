namespace LanternDrift.Records;

/// <summary>How a gate compares a state with its own count: the client shows it, and the battle blocks cells, by that.</summary>
public enum CompareType { Equal, MoreEqual, More, LessEqual, Less }
