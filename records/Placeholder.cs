/*
 * Declares an empty internal static class that holds no members.
 */
namespace LanternDrift.Records;
internal static class Placeholder;
