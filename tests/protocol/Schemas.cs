using Google.Protobuf.Reflection;

namespace LanternDrift.Tests;

/// <summary>Every message of the protocol, nested ones too, in an order that is the same in every run.</summary>
internal static class Schemas
{
    public static readonly MessageDescriptor[] Messages =
    [
        .. typeof(Item).Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(IMessage)))
            .Select(type => ((IMessage)Activator.CreateInstance(type)!).Descriptor)
            .OrderBy(message => message.FullName, StringComparer.Ordinal),
    ];

    public static IEnumerable<FieldDescriptor> Fields => Messages.SelectMany(message => message.Fields.InFieldNumberOrder());
}
