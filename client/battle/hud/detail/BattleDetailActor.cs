/*
 * Draws the squad member at one place, given by Index. The owner sets Index and then calls
 * UpdateUI, which finds the member through MemberID and hides the row if there is none. In a story
 * battle the stage's row can put another actor and level in that place; otherwise the player's own
 * data is drawn.
 */
namespace LanternDrift.Client;

/// <summary>A member's portrait, level and health.</summary>
public class BattleDetailActor : Component
{
    [Bound] private Image _imgActorIcon = null!;
    [Bound] private Graphic _imgHp = null!;
    [Bound] private Label _textActorLevel = null!;

    /// <summary>The member's place in the squad.</summary>
    public int Index { get; set; }

    /// <summary>Whether a member who hasn't joined the battle yet is shown too.</summary>
    protected virtual bool ShowsWaitingMember => false;

    /// <summary>0 when the place is empty.</summary>
    protected int MemberID
    {
        get
        {
            // Past the end of the squad this yields ID 0 and no arsenal, so the place counts as
            // empty. A member without weapons counts as waiting.
            var (actorID, arsenal) = LogicWorld.Instance._ActorArsenals.ElementAtOrDefault(Index);
            return ShowsWaitingMember || arsenal is { Count: > 0 } ? actorID : 0;
        }
    }

    public virtual void UpdateUI()
    {
        var actorID = MemberID;
        SceneObject.Active = actorID != 0;
        if (actorID == 0) return;
        if (BattleRows.IsStoryBattle && BattleRows.StorySquad is null) return;

        if (BattleRows.StorySquad is { } story && IsSeatedIn(story))
        {
            // From here on the replacement's ID is used, for the portrait and for the health too.
            var storyID = story.ActorReplace[Index];
            Draw(storyID, BattleRows.Actor(storyID)?.Icon.ToString(), (uint)story.ActorLV[Index]);
        }
        else
        {
            var level = LogicActor.Instance.DataMgrBaseId.Get((uint)actorID)?.Lv ?? GlobalDefine.DefaultActorLv;
            Draw(actorID, BattleRows.Actor(actorID)?.SmallIcon.ToString(), level);
        }
    }

    /// <summary>
    /// Guards both lookups by Index: the level list must reach this place, and a replacement of 0
    /// or none means that the member stays.
    /// </summary>
    private bool IsSeatedIn(CDatasetStage_actorData story) =>
        Index < story.ActorLV.Count && story.ActorReplace.ElementAtOrDefault(Index) != 0;

    private void Draw(int actorID, string? portrait, uint level)
    {
        UITools.SetRawImage(_imgActorIcon, portrait);
        _textActorLevel.Text = UITools.GetLocalizeText("ui_general_7", level);
        // A member without an actor in the battle gets an empty bar.
        _imgHp.FillAmount = Actor.FindByID(actorID)?.HealthShare() ?? 0;
    }
}
