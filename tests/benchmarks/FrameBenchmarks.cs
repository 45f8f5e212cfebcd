/*
 * Holds the plain cost of the engine's frame against limits: updating many objects, and building
 * and removing a tree of widgets. Each benchmark works in its own TestRun, which must stay open
 * while frames are stepped.
 */
using LanternDrift.Engine;

namespace LanternDrift.Tests;

public static class FrameBenchmarks
{
    [Benchmark]
    public static void Stepping()
    {
        using var run = new TestRun(typeof(Counter).Assembly);
        for (var i = 0; i < 5000; i++)
            new SceneObject().Add<Counter>();

        Figure.AtMost("a frame of 5,000 objects with a step", Figure.Seconds(Frame, calls: 100) * 1e3, 0.3, "ms");
        Figure.AtMost("allocated in it", Figure.AllocatedBytes(Frame), 0, "bytes");

        static void Frame() => GameLoop.Step(TestRun.FrameSeconds);
    }

    [Benchmark]
    public static void Copying()
    {
        using var run = new TestRun(typeof(Counter).Assembly);
        const string row = """<image size="200 40"><text text="Lantern" fill="parent"/><image size="32"/><button size="64 32"/></image>""";
        // Each row makes 4 elements, so 12 rows and the two objects around them make 50.
        var template = Template.Parse($"<object><object>{string.Concat(Enumerable.Repeat(row, 12))}</object></object>");

        Figure.AtMost("a copy of a template of 50 widgets, and its removal", Figure.Seconds(CopyAndRemove, calls: 100) * 1e3, 0.2, "ms");

        void CopyAndRemove()
        {
            // The step belongs to the measured call, so whatever part of the removal is left to
            // the frame is timed too.
            template.Instantiate().Destroy();
            GameLoop.Step(TestRun.FrameSeconds);
        }
    }

    private sealed class Counter : Component
    {
        private int _frames;

        protected internal override void OnUpdate() => _frames++;
    }
}
