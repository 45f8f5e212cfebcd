namespace LanternDrift.Client;

public enum eSpeakerType { Player, Actor, VoiceOver }

/// <summary>One line of what was said so far.</summary>
/// <param name="ActorId">The keeper whose face stands beside it; 0 for none.</param>
public readonly record struct DialogueLog(eSpeakerType SpeakerType, int ActorId, string SpeakerName, string Dialogue);
