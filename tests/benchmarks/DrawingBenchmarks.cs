/*
 * Compares a frame of the engine with a hand-written loop that draws the same crowd. Both take
 * places from PlaceOf and the same kinds in the same turn, so the ratio shows what objects, steps
 * and passes cost. The engine's side then has to get through a frame without allocating.
 */
using LanternDrift.Engine;
using LanternDrift.Engine.Drawing;
using Raylib_cs;

namespace LanternDrift.Tests;

public static class DrawingBenchmarks
{
    private const int Units = 300;
    private const float FrameSeconds = 1 / 60f;

    private static readonly string[] _kinds =
        ["wisp", "shroud", "hull", "breakwater", "swell", "lull", "porthole", "moth", "hawser"];

    /// <summary>
    /// The bare loop draws the same meshes with the same shaders straight into the window, from a plain array. It has
    /// no objects, no steps, no render target, no finishing pass and no interface.
    /// </summary>
    [Benchmark]
    public static void Crowd()
    {
        using TempFolder home = new();
        using Window window = new();
        GameLoop.Begin(new() { Assemblies = [typeof(Walker).Assembly], Platform = window, Home = home.Path });
        window.Open("Benchmark", (1280, 720));
        // Waiting for the display would fill up both times and push their ratio towards 1.
        Raylib.ClearWindowState(ConfigFlags.VSyncHint);
        Application.TargetFrameRate = 0;

        var rig = Template.Parse("""<object rotation="50 180 0"><camera position="0 0 -32" smooth-edges="false"/></object>""");
        var view = rig.Instantiate().GetInChildren<Engine.Drawing.Camera>()!.View;
        var templates = _kinds.Select(kind => Template.Parse($"""<figure model="{kind}" walk="1"/>""")).ToArray();
        // The kinds take turns: with nine of them, units 0, 9 and 18 are wisps. The bare loop
        // picks its figures by the same rule.
        for (var i = 0; i < Units; i++)
            templates[i % _kinds.Length].Instantiate().Add<Walker>().Number = i;

        var figures = _kinds.Select(Engine.Drawing.Figure.Parse).ToArray();
        var list = new DrawList();
        var painter = new ScenePainter();
        var seconds = 0f;
        void Bare()
        {
            seconds += FrameSeconds;
            Raylib.PollInputEvents();
            list.Begin(view);
            for (var i = 0; i < Units; i++)
            {
                var figure = figures[i % figures.Length];
                var (at, yaw) = PlaceOf(i, seconds);
                // Adding the unit's number shifts its animation, so the units do not all hold the
                // same pose.
                Pose pose = new() { Walk = 1, Time = seconds + i, Step = seconds * 6 + i };
                figure.Draw(list, Axes.Matrix(at, Vector3.One, new(0, yaw, 0)), pose, Vector3.One, default);
                list.AddShadow(at, figure.Width, figure.Height, casts: true);
            }

            list.End();
            // The two loops take turns, so this one must set its own target and viewport and not
            // rely on what the engine's frame left bound.
            Rlgl.DisableFramebuffer();
            Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
            painter.Draw(list, RenderQuality.Current);
            Raylib.SwapScreenBuffer();
        }

        static void Ours() => GameLoop.Step(FrameSeconds);
        Figure.AtMost($"{Units} animated units against a bare loop", Figure.Ratio(Ours, Bare, calls: 2), 1.25, "times");
        Figure.AtMost("allocated in such a frame", Figure.AllocatedBytes(Ours), 0, "bytes");
        GameLoop.End();
    }

    /// <summary>All walk in circles, on a spiral that fills the picture.</summary>
    private static (Vector3 At, float Yaw) PlaceOf(int unit, float seconds)
    {
        // Each unit stands 2.4 radians, about 137.5 degrees, on from the one before.
        var angle = unit * 2.4f + seconds * 0.3f;
        // The root spreads the units evenly over the area: unit 74 stands at 9.5 * sqrt(75 / 300)
        // = 4.75, and the last at 9.5.
        var way = 9.5f * MathF.Sqrt((unit + 1f) / Units);
        return (new(way * MathF.Sin(angle), 0, way * MathF.Cos(angle)), float.RadiansToDegrees(angle));
    }

    private sealed class Walker : Component
    {
        public int Number { get; set; }

        protected internal override void OnUpdate()
        {
            var (at, yaw) = PlaceOf(Number, (float)Time.Now);
            SceneObject.Position = at;
            SceneObject.LocalAngles = new(0, yaw, 0);
        }
    }
}
