/*
 * Collects the currency units below it once, on creation, and passes server messages and a regular
 * tick on to them. Each unit decides through IsWatching which attributes concern it. Everything
 * goes through ForActiveUnits, so a unit that is switched off misses its Init and updates until a
 * later call finds it active.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The row of currencies at the top of a screen. It keeps whichever units its template gives it up to date.</summary>
public sealed class UIPlayerCurrency : UICommonBase
{
    [Bound] private float _frameUpdateInterval = 0.5f;

    private List<PlayerCurrency_Base> _units = [];
    private float _frameUpdateWaitTime;

    public void InitUI() => ForActiveUnits(static unit => unit.Init());

    protected override void OnCreate()
    {
        base.OnCreate();
        _units = SceneObject.GetAllInChildren<PlayerCurrency_Base>();
        InitUI();
    }

    protected override void OnUpdate()
    {
        _frameUpdateWaitTime += Time.UnscaledDelta;
        if (_frameUpdateWaitTime < _frameUpdateInterval) return;
        // Starts again from zero and drops the surplus, so a long frame causes one update and not
        // several to catch up.
        _frameUpdateWaitTime = 0;
        ForActiveUnits(static unit => unit.FrameUpdate());
    }

    private void ForActiveUnits(Action<PlayerCurrency_Base> action)
    {
        foreach (var unit in _units)
        {
            if (unit.IsActive()) action(unit);
        }
    }

    private void Redraw(eAttrID attrId) => ForActiveUnits(unit =>
    {
        if (unit.IsWatching(attrId)) unit.AttrUpdate();
    });

    [RegistProtoEvent(eMsgID.eMsg_PlayerInfoUpdate_SC)]
    private void ProcessPlayerInfoUpdate_SC(PlayerInfoUpdate_SC push)
    {
        foreach (var attr in push.Attrs)
            Redraw((eAttrID)attr.AttrId);
    }

    /// <summary>After a reconnect: it brings what was lost with the connection.</summary>
    [RegistProtoEvent(eMsgID.eMsg_PlayerInfo_SC)]
    private void ProcessPlayerInfoSc(PlayerInfo_SC reply) => ForActiveUnits(static unit => unit.AttrUpdate());

    /// <summary>
    /// Energy is redrawn as if its attribute had been pushed, so units that watch something else
    /// are left alone.
    /// </summary>
    [RegistProtoEvent(eMsgID.eMsg_GetEnergyInfo_SC)]
    private void ProcessGetEnergyInfoSc(GetEnergyInfo_SC reply) => Redraw(eAttrID.eAttrID_Energy);
}
