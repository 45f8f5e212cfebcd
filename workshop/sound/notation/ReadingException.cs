namespace LanternDrift.Workshop;

/// <summary>Tells the author of a score or a sound what to mend, and where.</summary>
public sealed class ReadingException(string message) : Exception(message);
