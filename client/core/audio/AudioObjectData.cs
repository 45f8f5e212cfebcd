namespace LanternDrift.Client;

public enum eAudioObjPlayMode : ushort { Play, PlayNext, PlayRandom, PlaySimultaneously }

/// <summary>The settings and tracks of one player.</summary>
public sealed class AudioObjectData
{
    /// <summary>All tracks play through the source of the first.</summary>
    [Bound] public bool IsSingleAudioSource { get; set; } = true;

    [Bound] public bool Mute { get; set; }
    [Bound] public bool PlayOnEnable { get; set; } = true;

    /// <summary>0 loops until stopped, anything else plays once.</summary>
    [Bound] public int LoopCount { get; set; } = 1;

    [Bound] public bool RandomLoopCount { get; set; }
    [Bound] public int MinLoopCount { get; set; } = 1;
    [Bound] public int MaxLoopCount { get; set; } = 10;
    [Bound] public eAudioObjPlayMode PlayMode { get; set; }
    [Bound] public List<AudioClipData> ClipDatas { get; private set; } = [new()];

    /// <summary>Takes over the settings, and clones of the tracks if there are any.</summary>
    public void SetData(AudioObjectData? objData)
    {
        if (objData is null) return;
        IsSingleAudioSource = objData.IsSingleAudioSource;
        Mute = objData.Mute;
        PlayOnEnable = objData.PlayOnEnable;
        LoopCount = objData.LoopCount;
        RandomLoopCount = objData.RandomLoopCount;
        PlayMode = objData.PlayMode;
        MinLoopCount = objData.MinLoopCount;
        MaxLoopCount = objData.MaxLoopCount;
        if (objData.ClipDatas.Count > 0) ClipDatas = objData.ClipDatas.ConvertAll(entry => entry.Clone());
    }
}
