/*
 * Declares an empty static class that holds no state and no behaviour.
 */
namespace LanternDrift.Server;
internal static class Placeholder;
