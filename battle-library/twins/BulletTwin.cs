namespace GameCenterPlugin;

/// <summary>The twin of a shot's or a pickup's view. One whose model loads slowly asks how it ended long after it has.</summary>
internal sealed class BulletTwin : BodyTwin
{
    private bool _endedOnHit;
    private float _lastRate;

    public void GetTransformC(Block block) => WritePlacement(block);

    public void IsBulletHitEndC(Block block) => block.WriteFlag(0, Body is null && _endedOnHit);

    public void GetBattleExpRateTuneC(Block block) => block.Write(0, (Body as Pickup)?.Rate ?? _lastRate);

    public override void Dismiss()
    {
        _endedOnHit = Body is Shot { EndedOnHit: true } or Pickup { WasTaken: true };
        _lastRate = (Body as Pickup)?.Rate ?? 0;
        base.Dismiss();
    }

    public override void Play(in Cue cue)
    {
        if (cue.Kind == CueKind.HitScenery) Call("OnHitCollisionEndCS", 0);
    }

    protected override Body? Find(Battle battle, ulong uid) =>
        (Body?)Among(battle.Shots.All, uid) ?? Among(battle.Pickups.All, uid);
}
