/*
 * Declares an empty static class without members or behaviour.
 */
namespace LanternDrift.Engine;
internal static class Placeholder;
