namespace LanternDrift.Engine.Drawing;

/// <summary>Batches that are drawn in the same way, one after the other.</summary>
internal abstract class Pass
{
    /// <summary>Only those that have instances.</summary>
    public List<Batch> Batches { get; } = [];

    public bool IsEmpty => Batches.Count == 0;

    public virtual void Clear()
    {
        foreach (var batch in Batches)
            batch.Instances.Clear();

        Batches.Clear();
    }
}
