namespace LanternDrift.Records;

/// <summary>Interface texts. The running game keeps the active language under this type, whichever it is.</summary>
public struct CDatasetText_chinesetraditionalData : IRecord
{
    public SStr ID;
    public SStr Contents;
}

/// <summary>Dialogue texts. The running game keeps the active language under this type, whichever it is.</summary>
public struct CDatasetText_d_chinesetraditionalData : IRecord
{
    public SStr ID;
    public SStr Contents;
}

public struct CDatasetText_chinesesimplifiedData : IRecord
{
    public SStr ID;
    public SStr Contents;
}

public struct CDatasetText_d_chinesesimplifiedData : IRecord
{
    public SStr ID;
    public SStr Contents;
}

public struct CDatasetText_englishData : IRecord
{
    public SStr ID;
    public SStr Contents;
}

public struct CDatasetText_d_englishData : IRecord
{
    public SStr ID;
    public SStr Contents;
}

/// <summary>A line of a story dialogue with its three picture slots.</summary>
public struct CDatasetDialogueData : IRecord
{
    public int ID;
    public int Group;
    public int Order;
    public SStr Background;
    public SStr Effect;
    public SVecF EffectLocation;
    public SStr BGM;
    public SVecI BGMMove;
    public SStr Sound;
    public SStr Voice;
    public SVecI Flag;
    public int Type;
    public int NextDialog;
    public SStr Speaker;
    public SVecI SpeakerLocation;
    public SStr Dialog;
    public SVecI DialogMove;
    public SStr LeftImg;
    public int LeftMood;
    public SVecI LeftAction;
    public float LeftPlayTime;
    public SVecF LeftLocation;
    public SVecF LeftZoom;
    public int LeftEffect;
    public SVecF LeftEffectLocation;
    public float LeftEffectZoom;
    public int LeftEmoji;
    public SVecF LeftEmojiLocation;
    public SStr MiddleImg;
    public int MiddleMood;
    public SVecI MiddleAction;
    public float MiddlePlayTime;
    public SVecF MiddleLocation;
    public SVecF MiddleZoom;
    public int MiddleEffect;
    public SVecF MiddleEffectLocation;
    public float MiddleEffectZoom;
    public int MiddleEmoji;
    public SVecF MiddleEmojiLocation;
    public SStr RightImg;
    public int RightMood;
    public SVecI RightAction;
    public float RightPlayTime;
    public SVecF RightLocation;
    public SVecF RightZoom;
    public int RightEffect;
    public SVecF RightEffectLocation;
    public float RightEffectZoom;
    public int RightEmoji;
    public SVecF RightEmojiLocation;
}

/// <summary>A step of a tutorial.</summary>
public struct CDatasetGuidanceData : IRecord
{
    public int ID;
    public int Group;
    public int Next;
    public int Type;
    public int Skip;
    public float Delay;

    /// <summary>The object that it points at, which carries a <c>UIGuideItem</c>.</summary>
    public SStr FocusObjectName;

    public SStr ClickButton;
    public SStr Content;
    public SStr NpcIcon;
    public SStr UIPrefab;
}
