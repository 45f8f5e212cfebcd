using LanternDrift.Server;
using SkiaSharp;

namespace LanternDrift.Tests;

/// <summary>
/// The real weapon screen of a player with far too many weapons. A frame is all steps, the layout and the painter's
/// calls; the pixels, which are the graphics card's work, are left out.
/// </summary>
public static class WeaponListBenchmarks
{
    private const int Weapons = 1000;
    private const double MostMilliseconds = 16;

    /// <summary>Enough for a panel to arrive, start and fill its cells.</summary>
    private const int FramesToOpen = 3;

    [Benchmark]
    public static void ThousandWeapons()
    {
        using var game = new TestGame(prepare: FillArmoury).EnterLobby();
        using var painter = new Painter();
        using var canvas = new SKNoDrawCanvas(Screen.Width, Screen.Height);

        void Frame()
        {
            GameLoop.Step(TestRun.FrameSeconds);
            painter.PaintEverything(canvas);
        }

        // The first opening loads and draws the pictures.
        UIWeaponList.Open();
        for (var frame = 0; frame < 60; frame++)
        {
            game.Step();
            painter.PaintEverything(canvas);
        }

        MeasureOpening(Frame);
        MeasureSortingAndFiltering(game, Frame);

        // Thousands of sortings in a row have asked for more pictures than the loader starts in a frame.
        game.StepUntil(() => !LoadFileManager.IsLoading, withinSeconds: 3600);
        MeasureScrolling(Frame);
    }

    private static RecyclingList List => UIManager.GetUIPanel<UIWeaponList>()!.ScrollView;

    private static void FillArmoury(SavedPlayer player)
    {
        var random = new Random(1);
        while (player.Weapons.Count < Weapons)
        {
            player.Weapons.Add(new SavedWeapon
            {
                Guid = ++player.LastGuid,
                BaseId = (uint)random.Next(3001, 3013),
                Level = (uint)random.Next(1, 41),
                Time = random.Next(100_000),
            });
        }
    }

    private static void MeasureOpening(Action frame)
    {
        Report($"closing and opening a list of {Weapons} weapons, {FramesToOpen} frames together", () =>
        {
            UIManager.CloseUIPanel<UIWeaponList>();
            UIWeaponList.Open();
            for (var i = 0; i < FramesToOpen; i++)
                frame();

            if (List.Count != Weapons || List.CellAt(0) is null) throw new InvalidOperationException("The list is not filled.");
        });
    }

    private static void MeasureSortingAndFiltering(TestGame game, Action frame)
    {
        // The worst case: the keys of attack cost the most, and every weapon is tested and passes.
        game.StepSeconds(0.5f);
        game.Click("ButtonFilter");
        game.StepSeconds(0.5f);
        foreach (var caption in new[] { "Attack", "3 stars", "4 stars", "5 stars" })
            game.Click(Hand.FindText(caption));

        game.Click("ButtonOK");
        game.StepSeconds(0.5f);

        var direction = Hand.Find<Toggle>("SortDirection");
        Report("turning its order round", () =>
        {
            direction.IsOn = !direction.IsOn;
            frame();
        });
        Report($"filtering it and sorting the {List.Count} that pass by attack", () =>
        {
            UIManager.SendUIMsg(UIMsgId.ApplyWeaponFilter, EventParamBase.Data);
            frame();
        });
    }

    /// <summary>To and fro by less than brings a new row into sight.</summary>
    private static void MeasureScrolling(Action frame)
    {
        const int start = 24_050;
        const int way = 60;

        void Scroll()
        {
            for (var step = 0; step < way; step++)
            {
                List.Offset = new Vector2(0, start + step);
                frame();
            }
        }

        for (var round = 0; round < 3; round++)
            Scroll();

        Figure.AtMost("allocated while its cells scroll and stay in sight", Figure.AllocatedBytes(Scroll), 0, "bytes");
    }

    private static void Report(string what, Action work) =>
        Figure.AtMost(what, Figure.Seconds(work) * 1000, MostMilliseconds, "ms");
}
