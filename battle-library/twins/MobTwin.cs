namespace GameCenterPlugin;

internal sealed class MobTwin : UnitTwin
{
    /// <summary>Only for show: when it comes depends on how fast the model loads.</summary>
    public void CastEnterBehaviorC(Block _)
    {
        if (Body is Creature { Rule.Entrance: { } entrance } creature) Battle.News.Show(creature, entrance);
    }

    /// <summary>No creature fights for the squad.</summary>
    public void GetFactionC(Block block) => block.Write(0, (int)Side.Creatures);

    protected override Body? Find(Battle battle, ulong uid) => Among(battle.Creatures.All, uid);
}
