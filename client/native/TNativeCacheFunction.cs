namespace LanternDrift.Client;

public abstract class NativeCacheFunctionBase;

/// <summary>
/// A function of a component's twin. It is declared as an empty class of the function's name inside the component:
/// <c>public sealed class PauseC : TNativeCacheFunction&lt;World, PauseC, int&gt;;</c> and called as
/// <c>World.PauseC.Do(world, 1)</c>. The name crosses the boundary once; later calls pass a handle and allocate nothing.
/// A call on a component without a twin does nothing and leaves the block as it was.
/// </summary>
public abstract unsafe class TNativeCacheFunctionBase<FuncName> : NativeCacheFunctionBase where FuncName : class
{
    private static nint _functionPtr;

    protected static void doPtr(NativeComponent component, nint dataPtr)
    {
        if (_functionPtr != 0) EntryPoints.ComponentDoCacheFunction(component._NativeComponentPtr, _functionPtr, dataPtr);
        else CallByName(component, dataPtr);
    }

    protected static void do_(NativeComponent component, NativeStructBase block)
    {
        if (component.HasTwin) doPtr(component, block.Pack());
    }

    protected static TBlock doOut<TBlock>(NativeComponent component, TBlock block) where TBlock : NativeStructBase
    {
        if (component.HasTwin) CallAndUnPack(component, block, block.GetPtr());
        return block;
    }

    protected static TBlock doInOut<TBlock>(NativeComponent component, TBlock block) where TBlock : NativeStructBase
    {
        if (component.HasTwin) CallAndUnPack(component, block, block.Pack());
        return block;
    }

    private static void CallAndUnPack(NativeComponent component, NativeStructBase block, nint dataPtr)
    {
        doPtr(component, dataPtr);
        block.UnPack(dataPtr);
    }

    private static void CallByName(NativeComponent component, nint dataPtr)
    {
        fixed (byte* name = Native.Utf8(typeof(FuncName).Name))
            _functionPtr = EntryPoints.ComponentDoCacheFunctionBegin(component._NativeComponentPtr, name, dataPtr);
    }
}

public abstract class TNativeCacheFunction<ClassName, FuncName> : TNativeCacheFunctionBase<FuncName>
    where ClassName : NativeComponent where FuncName : class
{
    public static void Do(ClassName component)
    {
        if (component.HasTwin) doPtr(component, 0);
    }
}

public abstract class TNativeCacheFunction<ClassName, FuncName, T0> : TNativeCacheFunctionBase<FuncName>
    where ClassName : NativeComponent where FuncName : class
    where T0 : unmanaged
{
    public static TNativeStruct<T0> Param { get; } = new();

    public static TNativeStruct<T0> DefaultParam => Set(default);

    public static TNativeStruct<T0> Set(T0 p0) => Param.Fill(p0);

    public static void Do(ClassName component, TNativeStruct<T0> block) => do_(component, block);

    public static void Do(ClassName component, T0 v0) => do_(component, Set(v0));

    public static TNativeStruct<T0> DoOut(ClassName component) => doOut(component, Param);

    public static TNativeStruct<T0> DoInOut(ClassName component, TNativeStruct<T0> block) => doInOut(component, block);

    public static TNativeStruct<T0> DoInOut(ClassName component, T0 v0) => doInOut(component, Set(v0));
}

public abstract class TNativeCacheFunction<ClassName, FuncName, T0, T1> : TNativeCacheFunctionBase<FuncName>
    where ClassName : NativeComponent where FuncName : class
    where T0 : unmanaged where T1 : unmanaged
{
    public static TNativeStruct<T0, T1> Param { get; } = new();

    public static TNativeStruct<T0, T1> DefaultParam => Set(default, default);

    public static TNativeStruct<T0, T1> Set(T0 p0, T1 p1) => Param.Fill(p0, p1);

    public static void Do(ClassName component, TNativeStruct<T0, T1> block) => do_(component, block);

    public static void Do(ClassName component, T0 v0, T1 v1) => do_(component, Set(v0, v1));

    public static TNativeStruct<T0, T1> DoOut(ClassName component) => doOut(component, Param);

    public static TNativeStruct<T0, T1> DoInOut(ClassName component, TNativeStruct<T0, T1> block) => doInOut(component, block);

    public static TNativeStruct<T0, T1> DoInOut(ClassName component, T0 v0, T1 v1) => doInOut(component, Set(v0, v1));
}

public abstract class TNativeCacheFunction<ClassName, FuncName, T0, T1, T2> : TNativeCacheFunctionBase<FuncName>
    where ClassName : NativeComponent where FuncName : class
    where T0 : unmanaged where T1 : unmanaged where T2 : unmanaged
{
    public static TNativeStruct<T0, T1, T2> Param { get; } = new();

    public static TNativeStruct<T0, T1, T2> DefaultParam => Set(default, default, default);

    public static TNativeStruct<T0, T1, T2> Set(T0 p0, T1 p1, T2 p2) => Param.Fill(p0, p1, p2);

    public static void Do(ClassName component, TNativeStruct<T0, T1, T2> block) => do_(component, block);

    public static void Do(ClassName component, T0 v0, T1 v1, T2 v2) => do_(component, Set(v0, v1, v2));

    public static TNativeStruct<T0, T1, T2> DoOut(ClassName component) => doOut(component, Param);

    public static TNativeStruct<T0, T1, T2> DoInOut(ClassName component, TNativeStruct<T0, T1, T2> block) =>
        doInOut(component, block);

    public static TNativeStruct<T0, T1, T2> DoInOut(ClassName component, T0 v0, T1 v1, T2 v2) =>
        doInOut(component, Set(v0, v1, v2));
}

public abstract class TNativeCacheFunction<ClassName, FuncName, T0, T1, T2, T3> : TNativeCacheFunctionBase<FuncName>
    where ClassName : NativeComponent where FuncName : class
    where T0 : unmanaged where T1 : unmanaged where T2 : unmanaged where T3 : unmanaged
{
    public static TNativeStruct<T0, T1, T2, T3> Param { get; } = new();

    public static TNativeStruct<T0, T1, T2, T3> DefaultParam => Set(default, default, default, default);

    public static TNativeStruct<T0, T1, T2, T3> Set(T0 p0, T1 p1, T2 p2, T3 p3) => Param.Fill(p0, p1, p2, p3);

    public static void Do(NativeComponent component, TNativeStruct<T0, T1, T2, T3> block) => do_(component, block);

    public static void Do(ClassName component, T0 v0, T1 v1, T2 v2, T3 v3) => do_(component, Set(v0, v1, v2, v3));

    public static TNativeStruct<T0, T1, T2, T3> DoOut(NativeComponent component) => doOut(component, Param);

    public static TNativeStruct<T0, T1, T2, T3> DoInOut(NativeComponent component, TNativeStruct<T0, T1, T2, T3> block) =>
        doInOut(component, block);

    public static TNativeStruct<T0, T1, T2, T3> DoInOut(ClassName component, T0 v0, T1 v1, T2 v2, T3 v3) =>
        doInOut(component, Set(v0, v1, v2, v3));
}
