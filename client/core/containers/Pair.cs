/*
 * Holds two values in mutable fields; assigning a pair copies both.
 */
namespace LanternDrift.Client;

public struct Pair<T1, T2>(T1 t1, T2 t2)
{
    public T1 first = t1;
    public T2 second = t2;
}
