/*
 * Gives static access to the one living MathManager and declares the functions that can be called
 * on it, each paired with a struct that carries its parameters. GetBuffValue shows the pattern:
 * fill the struct, pass it with the instance to DoInOut, and read the answer from the struct that
 * comes back.
 */
namespace LanternDrift.Client;

/// <summary>The battle library's geometry tests and buff values.</summary>
[MonoSingleton]
public sealed class MathManager : NativeComponent
{
    /// <summary>
    /// Null before OnCreate and after OnDestroy. GetBuffValue then returns 0, which a caller can't
    /// tell from a buff that adds nothing.
    /// </summary>
    public static MathManager? _Instance { get; private set; }

    /// <summary>What a buff adds to a value of its bearer; the type is a <see cref="UnitAttribute"/>.</summary>
    public static float GetBuffValue(int buffID, int type) =>
        _Instance is null
            ? 0
            : GetBuffValueC.DoInOut(_Instance, new GetBuffValueParam { buffID = buffID, valueType = type }).v0.value;

    protected override void OnCreate()
    {
        base.OnCreate();
        _Instance = this;
        _NativeUpdate = false;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // If a newer manager has already taken the place, it stays.
        if (_Instance == this) _Instance = null;
    }

    /// <summary>
    /// Each function class names itself as a type argument, so each has a closed base type of its
    /// own and shares no static fields with the others.
    /// </summary>
    public sealed class Check_SeqmentToSeqment
        : TNativeCacheFunction<MathManager, Check_SeqmentToSeqment, Check_SeqmentToSeqmentParam>;

    public sealed class CheckMissileToActor : TNativeCacheFunction<MathManager, CheckMissileToActor, CheckMissileToActorParam>;

    public sealed class CheckActorToActor2D : TNativeCacheFunction<MathManager, CheckActorToActor2D, CheckActorToActor2DParam>;

    private sealed class GetBuffValueC : TNativeCacheFunction<MathManager, GetBuffValueC, GetBuffValueParam>;

    /// <summary>The segments x1-x2 and y1-y2, seen from above.</summary>
    public struct Check_SeqmentToSeqmentParam
    {
        public Vector3 x1;
        public Vector3 x2;
        public Vector3 y1;
        public Vector3 y2;
        public NBool intersection;
    }

    public struct CheckMissileToActorParam
    {
        public Vector3 mStart;
        public Vector3 mEnd;
        public float mRadius;
        public Vector3 actorPos;
        public float actorHeight;
        public float actorRadius;
        public NBool intersection;
    }

    public struct CheckActorToActor2DParam
    {
        public Vector3 pos1;
        public float radius1;
        public Vector3 pos2;
        public float radius2;
        public NBool intersection;
    }

    public struct GetBuffValueParam
    {
        public int buffID;
        public int valueType;
        /// <summary>
        /// Left at 0 on the way in; holds the result on the way out.
        /// </summary>
        public float value;
    }
}
