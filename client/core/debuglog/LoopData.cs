using System.Reflection;

namespace LanternDrift.Client;

/// <summary>A visitor's answer. <c>NextOwner</c> skips the rest of an object's fields and properties, but no entries.</summary>
public enum LoopFuncResult { Break, Continue, NextOwner }

public readonly record struct ListStuffData(int index);

public readonly record struct DictionaryStuffData(int index, bool isKeyElseVal);

public readonly record struct PropertyStuffData(PropertyInfo propertyInfo, bool isReadFail);

public readonly record struct FieldStuffData(FieldInfo fieldInfo);

/// <summary>An object's number, by first sight, and whether it was met before.</summary>
public readonly record struct LoopIdxData(int idx, bool looped);

/// <summary>One member that a walk visits. Exactly one of the four kinds is present.</summary>
/// <param name="memberOwnerLayer">The owner's depth; the walk's target has 1.</param>
public readonly record struct LoopData(
    int memberOwnerLayer,
    object memberOwner,
    object? memberVal,
    LoopIdxData? memberLoopData = null,
    ListStuffData? stuffData_listStuff = null,
    DictionaryStuffData? stuffData_dictionaryStuff = null,
    PropertyStuffData? stuffData_property = null,
    FieldStuffData? stuffData_field = null);
