using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>Places the active children of its object, and is as large as they need unless its box says otherwise.</summary>
public abstract class Stack : Widget, IBoxContent
{
    /// <summary>Between two children; a grid may have one across and one downwards.</summary>
    [Bound] public Vector2 Gap { get; set; }

    /// <summary>Left, top, right, bottom.</summary>
    [Bound] public Vector4 Padding { get; set; }

    /// <summary>Where the children stand when there is room to spare.</summary>
    [Bound] public Alignment Align { get; set; }

    /// <summary>The children that are being placed.</summary>
    private protected List<Item> Items { get; } = [];

    private float PaddingAcross => Padding.X + Padding.Z;

    private float PaddingDown => Padding.Y + Padding.W;

    float? IBoxContent.WidthWithin(float room)
    {
        Gather();
        return MeasureWidth(Math.Max(0, room - PaddingAcross)) + PaddingAcross;
    }

    float? IBoxContent.HeightAt(float width)
    {
        Gather();
        return MeasureHeight(Math.Max(0, width - PaddingAcross)) + PaddingDown;
    }

    internal void Arrange(Rect own)
    {
        Gather();
        var size = Vector2.Max(Vector2.Zero, own.Size - new Vector2(PaddingAcross, PaddingDown));
        PlaceChildren(new Rect(own.Min + new Vector2(Padding.X, Padding.W), size), own);
    }

    private protected abstract float MeasureWidth(float room);

    private protected abstract float MeasureHeight(float width);

    /// <param name="inner">The stack's rectangle within its padding.</param>
    private protected abstract void PlaceChildren(Rect inner, Rect own);

    /// <summary>The width that a child wants, or null if it takes what it is given.</summary>
    private protected static float? WidthOf(Box box, float room) =>
        box.Horizontal.Stretches ? null : box.Horizontal.Length ?? box.ContentWidth(Math.Max(0, room - box.Horizontal.Spacing));

    /// <summary>The height that a child of this width wants, or null if it takes what it is given.</summary>
    private protected static float? HeightOf(Box box, float width) =>
        box.Vertical.Stretches ? null : box.Vertical.Length ?? box.ContentHeight(width);

    /// <summary>All gaps between the children together.</summary>
    private protected float Gaps(float gap) => Math.Max(0, Items.Count - 1) * gap;

    /// <summary>Gives the spare room to the children that take a share of it. False if there are none.</summary>
    private protected bool TryShareOut(float spare)
    {
        var shares = 0f;
        foreach (var item in Items)
        {
            if (item.TakesShare) shares += ShareOf(item.Box);
        }

        if (shares == 0) return false;

        foreach (ref var item in CollectionsMarshal.AsSpan(Items))
        {
            if (item.TakesShare) item.Length = spare * ShareOf(item.Box) / shares;
        }

        return true;
    }

    private static float ShareOf(Box box) => box.Grow > 0 ? box.Grow : 1;

    private void Gather()
    {
        Items.Clear();
        var children = SceneObject.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (!children[i].Active) continue;

            var box = children[i].GetOrAdd<Box>();
            if (!box.Free) Items.Add(new Item { Box = box });
        }
    }

    /// <summary>A child with what it has been given so far.</summary>
    private protected struct Item
    {
        public Box Box;

        /// <summary>Along the stack.</summary>
        public float Length;

        /// <summary>Across the stack.</summary>
        public float Breadth;

        /// <summary>It has no length of its own, and takes a share of the spare room.</summary>
        public bool TakesShare;
    }
}
