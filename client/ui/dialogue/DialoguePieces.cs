using System.Globalization;

namespace LanternDrift.Client;

/// <summary>Reads the cells of a dialogue row that stage it, and swaps the objects that they name.</summary>
internal static class DialoguePieces
{
    /// <summary>Null for a text that is no whole number.</summary>
    public static int? IdIn(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var id) ? id : null;

    /// <summary>The template that this row of res_prefab names; null when it names none.</summary>
    public static string? AddressOf(int id) =>
        GameDataManager.GetData<CDatasetRes_prefabData>(id) is { Path.IsEmpty: false } row ? row.Path.Text : null;

    public static Vector3 VectorOf(SVecF values, Vector3 fallback, bool zeroIsEmpty = false) =>
        values.Span.ToArray().ToVector3(fallback, zeroIsEmpty);

    /// <summary>Destroys the old object unless it stays, and gives the new one, laid out and ready to be moved.</summary>
    public static SceneObject? Replace(SceneObject? old, SceneObject? next)
    {
        if (old.IsNotNull() && old != next)
        {
            // Hidden first: it lives until the end of the frame, and would be drawn beside the new one.
            old.Active = false;
            old.Destroy();
        }

        next?.Get<Box>()?.LayOutNow();
        return next;
    }
}
