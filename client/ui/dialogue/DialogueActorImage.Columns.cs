/*
 * Holds what one dialogue row asks of one portrait place. SetData selects the left, middle or
 * right columns through ColumnsOf, has ChoosePortrait turn the image id into an address, and
 * copies the remaining settings only once that succeeds. After a false result those settings still
 * hold what an earlier row left.
 */
namespace LanternDrift.Client;

// What the present row asks of this place.
public sealed partial class DialogueActorImage
{
    /// <summary>Whether somebody stands here in the present row.</summary>
    public bool HasValue { get; set; }

    public int ResourceId { get; set; }

    public string ResourcePath { get; set; } = "";

    public e2DTransitionType StartTransitionType { get; set; }

    public e2DTransitionType EndTransitionType { get; set; }

    /// <summary>The speed of the transitions.</summary>
    public float PlayTime { get; set; } = 1;

    /// <summary>Added to the portrait's own position.</summary>
    public Vector3 Location { get; set; }

    /// <summary>Multiplies the portrait's own scale.</summary>
    public Vector3 Zoom { get; set; } = Vector3.One;

    public int EffectId { get; set; }

    public Vector3 EffectLocation { get; set; }

    public float EffectZoom { get; set; } = 1;

    public int EmojiId { get; set; }

    public Vector3 EmojiLocation { get; set; }

    /// <summary>Reads the columns of that location. True when they name a portrait.</summary>
    public bool SetData(CDatasetDialogueData row, eAlignType location)
    {
        if (ColumnsOf(row, location) is not { } columns) return false;

        // The index counts from Left, which gives 0. It is set before the portrait is chosen, so
        // an empty place gets it too.
        CurAnimator?.SetInt(UIDialogue.IndexHash, location - eAlignType.Left);
        // Text without an id becomes 0, which ChoosePortrait takes as an order to empty the place.
        HasValue = ChoosePortrait(DialoguePieces.IdIn(columns.Img) ?? 0);
        if (!HasValue) return false;

        // The first entry is the start transition and the second the end. A missing entry reads as
        // 0, so a list of one leaves the end transition at the enum's zero value.
        StartTransitionType = (e2DTransitionType)columns.Action.ElementAtOrDefault(0);
        EndTransitionType = (e2DTransitionType)columns.Action.ElementAtOrDefault(1);
        // An unfilled column reads as 0, which is no usable speed, so it falls back to 1.
        PlayTime = columns.PlayTime == 0 ? 1 : columns.PlayTime;
        Location = DialoguePieces.VectorOf(columns.Location, Vector3.Zero);
        // Zoom multiplies, so a zero vector would shrink the portrait to nothing; Location is
        // added, and there zero simply means no shift.
        Zoom = DialoguePieces.VectorOf(columns.Zoom, Vector3.One, zeroIsEmpty: true);
        EffectId = columns.Effect;
        EffectLocation = DialoguePieces.VectorOf(columns.EffectLocation, Vector3.Zero);
        EffectZoom = columns.EffectZoom == 0 ? 1 : columns.EffectZoom;
        EmojiId = columns.Emoji;
        EmojiLocation = DialoguePieces.VectorOf(columns.EmojiLocation, Vector3.Zero);
        return true;
    }

    /// <summary>
    /// Arguments go by position, and several neighbours share a type, so a swapped Location and
    /// Zoom would still compile.
    /// </summary>
    private static Columns? ColumnsOf(CDatasetDialogueData row, eAlignType location) => location switch
    {
        eAlignType.Left => new(
            row.LeftImg, row.LeftAction, row.LeftPlayTime, row.LeftLocation, row.LeftZoom,
            row.LeftEffect, row.LeftEffectLocation, row.LeftEffectZoom, row.LeftEmoji, row.LeftEmojiLocation),
        eAlignType.Middle => new(
            row.MiddleImg, row.MiddleAction, row.MiddlePlayTime, row.MiddleLocation, row.MiddleZoom,
            row.MiddleEffect, row.MiddleEffectLocation, row.MiddleEffectZoom, row.MiddleEmoji, row.MiddleEmojiLocation),
        eAlignType.Right => new(
            row.RightImg, row.RightAction, row.RightPlayTime, row.RightLocation, row.RightZoom,
            row.RightEffect, row.RightEffectLocation, row.RightEffectZoom, row.RightEmoji, row.RightEmojiLocation),
        _ => null,
    };

    /// <summary>The id is a keeper's, or else a template's.</summary>
    private bool ChoosePortrait(int id)
    {
        if (id == 0)
        {
            DestroyActor();
            return false;
        }

        // The keeper's row wins, and AddressOf is asked only if that gives null. An empty text in
        // the row doesn't fall through to it, but ends in false below.
        var address = GameDataManager.GetData<CDatasetActorData>(id)?.Img.Text ?? DialoguePieces.AddressOf(id);
        if (string.IsNullOrEmpty(address)) return false;

        // Id and address change only here, together, so they always describe the same portrait.
        ResourceId = id;
        ResourcePath = address;
        return true;
    }

    private readonly record struct Columns(
        string Img, SVecI Action, float PlayTime, SVecF Location, SVecF Zoom,
        int Effect, SVecF EffectLocation, float EffectZoom, int Emoji, SVecF EmojiLocation);
}
