namespace LanternDrift.Client;

/// <summary>For lists of stars, petals and rows, of which the first few show.</summary>
public static class MarkLists
{
    public static void ShowFirst(this IReadOnlyList<SceneObject> marks, long count)
    {
        for (var i = 0; i < marks.Count; i++)
            marks[i].Active = i < count;
    }

    public static void ShowFirst(this IReadOnlyList<Component> marks, long count)
    {
        for (var i = 0; i < marks.Count; i++)
            marks[i].SetActive(i < count);
    }
}
