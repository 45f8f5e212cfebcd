namespace LanternDrift.Records;

/// <summary>How a scene's gate compares a trigger's count with its own: the client shows it and the battle blocks its cells by it.</summary>
public enum CompareType { Equal, MoreEqual, More, LessEqual, Less }
