using System.Runtime.CompilerServices;

namespace LanternDrift.Engine;

/// <summary>A key frame. Its ease belongs to the way that leads to it.</summary>
internal readonly record struct KeyFrame(float Time, object? Value, Ease Ease);

/// <summary>Moves one bound member of one object or component.</summary>
internal abstract class AnimationTrack
{
    /// <summary>The parameter whose value takes the place of time, or -1.</summary>
    public int Driver { get; private set; }

    public float End { get; private set; }

    protected int Target { get; private set; }

    public static AnimationTrack For(BoundMember member, int target, int driver, KeyFrame[] keys)
    {
        var track = (AnimationTrack)Activator.CreateInstance(typeof(Of<>).MakeGenericType(member.Type), member, keys)!;
        track.Target = target;
        track.Driver = driver;
        track.End = driver < 0 ? keys[^1].Time : 0;
        return track;
    }

    /// <summary>Keeps the member's present value for a fade.</summary>
    public abstract void Remember(Animator animator, ref object? memory);

    public abstract void Apply(Animator animator, float time, object? fadeFrom, float fadeShare);

    private sealed class Of<T>(BoundMember member, KeyFrame[] keys) : AnimationTrack
    {
        private static readonly Func<T, T, float, T> _blend = BlendOfType() as Func<T, T, float, T> ?? Jump;

        private readonly Action<object, T> _set = member.Setter<T>();
        private readonly Func<object, T>? _get = member.CanRead ? member.Getter<T>() : null;

        public override void Remember(Animator animator, ref object? memory)
        {
            if (memory is not StrongBox<T> box)
            {
                box = new StrongBox<T>();
                memory = box;
            }

            box.Value = _get is null ? Sample(0) : _get(animator.Targets[Target]);
        }

        public override void Apply(Animator animator, float time, object? fadeFrom, float fadeShare)
        {
            var target = animator.Targets[Target];
            if (target.IsDestroyed) return;

            var value = Sample(Driver < 0 ? time : animator.Values[Driver]);
            _set(target, fadeFrom is StrongBox<T> from ? _blend(from.Value!, value, fadeShare) : value);
        }

        private static Delegate? BlendOfType() => default(T) switch
        {
            float => float.Lerp,
            Vector2 => (Func<Vector2, Vector2, float, Vector2>)Vector2.Lerp,
            Vector3 => (Func<Vector3, Vector3, float, Vector3>)Vector3.Lerp,
            Vector4 => (Func<Vector4, Vector4, float, Vector4>)Vector4.Lerp,
            Quaternion => Quaternion.Slerp,
            Color => Color.Lerp,
            _ => (Delegate?)null,
        };

        /// <summary>For what has no values in between, such as a flag or a picture: it changes when its key is reached.</summary>
        private static T Jump(T from, T to, float share) => share < 1 ? from : to;

        private T Sample(float time)
        {
            var next = 0;
            while (next < keys.Length && keys[next].Time <= time)
                next++;

            if (next == 0 || next == keys.Length) return (T)keys[Math.Max(next - 1, 0)].Value!;

            var from = keys[next - 1];
            var to = keys[next];
            return _blend((T)from.Value!, (T)to.Value!, to.Ease.At((time - from.Time) / (to.Time - from.Time)));
        }
    }
}
