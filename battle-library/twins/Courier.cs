using System.Runtime.InteropServices;
using System.Text;

namespace GameCenterPlugin;

/// <summary>
/// Tells the client what has happened in a world, at the end of its update and never in between: the client unpacks every
/// call into shared records, which a call from within a view's set-up would overwrite. The client may call back meanwhile.
/// </summary>
internal sealed class Courier(WorldTwin world)
{
    /// <summary>Making a view takes the client time, so a ring of creatures or a volley is spread over some frames.</summary>
    private const int CreaturesAnUpdate = 12;
    private const int BulletsAnUpdate = 24;

    /// <summary>Beyond this the squad's shots fly unseen. What the player must see or dodge is always shown.</summary>
    private const int MostShownBullets = 250;

    private const int MostLetters = 16_384;

    /// <summary>The rare calls, about buildings and the grid.</summary>
    private readonly Queue<Action> _letters = [];

    public void Post<T>(Twin twin, string method, T block) where T : unmanaged
    {
        if (_letters.Count < MostLetters) _letters.Enqueue(() => twin.Call(method, block));
    }

    public void Deliver()
    {
        for (var left = _letters.Count; left > 0; left--)
            _letters.Dequeue()();

        if (world.Battle is not { } battle) return;

        AnnounceUnits(battle);
        AnnounceBullets(battle);

        var news = battle.News;
        for (var left = news.Cues.Count; left > 0; left--)
        {
            var cue = news.Cues.Dequeue();
            ((BodyTwin)cue.View).Play(cue);
        }

        if (news.Camera is { } move)
        {
            news.Camera = null;
            world.Call("SetCameraAnimationCS", new World.SetCameraData
            {
                uid = move.Id,
                time = move.Seconds,
                tilt = move.Tilt,
                zoom = move.Zoom,
            });
        }

        for (var left = news.Events.Count; left > 0 && world.Battle == battle; left--)
            Send(news.Events.Dequeue());
    }

    /// <summary>Has the client make a view, which binds itself to the body before this returns.</summary>
    public void Announce(Body body)
    {
        var method = body switch
        {
            Keeper => "CreateActorCS",
            Creature => "CreateMobCS",
            _ => "CreateBulletCS",
        };
        body.WasAnnounced = true;
        world.Call(method, new NewView(body.Uid, body.TableId));
    }

    private void AnnounceUnits(Battle battle)
    {
        foreach (var keeper in battle.Squad.Members)
        {
            if (!keeper.WasAnnounced) Announce(keeper);
        }

        var allowance = CreaturesAnUpdate;
        foreach (var creature in battle.Creatures.All)
        {
            if (creature.WasAnnounced) continue;
            if (allowance == 0) break;

            Announce(creature);
            allowance--;
        }
    }

    private void AnnounceBullets(Battle battle)
    {
        var allowance = BulletsAnUpdate;
        AnnounceHostileShots(battle, ref allowance);
        AnnounceOtherShots(battle, ref allowance);
        AnnouncePickups(battle, allowance);
    }

    private void AnnounceHostileShots(Battle battle, ref int allowance)
    {
        foreach (var shot in battle.Shots.All)
        {
            if (allowance == 0) return;
            if (shot.Owner.Side != Side.Creatures || !AwaitsView(shot)) continue;

            Announce(shot);
            allowance--;
        }
    }

    private void AnnounceOtherShots(Battle battle, ref int allowance)
    {
        if (allowance == 0) return;

        var shown = battle.Pickups.All.Length;
        foreach (var shot in battle.Shots.All)
        {
            if (shot.View is not null) shown++;
        }

        foreach (var shot in battle.Shots.All)
        {
            if (allowance == 0) return;
            if (!AwaitsView(shot)) continue;

            if (shown < MostShownBullets) Announce(shot);

            // One that found no room stays unseen, rather than appear in mid-air later.
            shot.WasAnnounced = true;
            shown++;
            allowance--;
        }
    }

    private void AnnouncePickups(Battle battle, int allowance)
    {
        foreach (var pickup in battle.Pickups.All)
        {
            if (pickup.WasAnnounced || !pickup.Rule.HasModel) continue;

            var mayBeTakenNextUpdate = pickup.Age + Battle.MostTicksAnUpdate >= Pickups.SettlingTicks;
            if (allowance <= 0 && !mayBeTakenNextUpdate) continue;

            Announce(pickup);
            allowance--;
        }
    }

    /// <summary>The client would never remove the view of a bullet without a model.</summary>
    private static bool AwaitsView(Shot shot) => shot is { WasAnnounced: false, IsGone: false, Rule.HasModel: true };

    private unsafe void Send(BattleEvent news)
    {
        var data = new World.SendEventData { EventType = (int)news.Type, num = news.Number };
        if (news.Text is null)
        {
            world.Call("SendEventCS", data);
            return;
        }

        var utf8 = Encoding.UTF8.GetBytes(news.Text + '\0');
        fixed (byte* text = utf8)
        {
            var image = new TextImage((nint)text, utf8.Length - 1, 0);
            world.Call("SendEventCS", data with { ptr = new NPtr((nint)(&image)) });
        }
    }

    [StructLayout(LayoutKind.Sequential, Pack = 4)]
    private readonly record struct NewView(ulong Uid, int TableId);

    /// <summary>Reads as an <see cref="SStr"/>, but lasts only for the call.</summary>
    private readonly record struct TextImage(nint Address, long Length, long Unused);
}
