namespace LanternDrift.Client;

public static class ActorObjExtension
{
    /// <summary>The evolution level, which travels in a field that is named like a skill's level.</summary>
    public static uint EvoLv(this ActorObj obj) => obj.Skilllv;
}
