using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Evolves a weapon by using up a twin, which the player picks in the list beside this box.</summary>
public sealed class WeaponContent_Evolution : Component
{
    [Bound] private Label _textEvoLvOld = null!;
    [Bound] private Label _textEvoLvNew = null!;
    [Bound] private Image _imgEvoLvArrow = null!;
    [Bound] private Label _textEvoNextDescription = null!;
    [Bound] private Label _textFirstGain = null!;
    [Bound] private SceneObject _bgHint = null!;
    [Bound] private Label _textHint = null!;
    [Bound] private SceneObject _bgMaterialBlock = null!;
    [Bound] private SceneObject _imageAdd = null!;
    [Bound] private WeaponIconItem _weaponIconItem = null!;

    /// <summary>Asks for a twin, or tells how far the one that is picked has evolved.</summary>
    [Bound] private Label _textMaterial = null!;

    [Bound] private Button _btnEvoLvUp = null!;
    [Bound] private Button _btnBack = null!;

    // The hint's colours: for a twin that is missing, and for a weapon that has come all the way.
    [Bound] private Color _colorHintLacking;
    [Bound] private Color _colorHintDone;

    private ulong _guid;
    private uint _baseId;

    /// <summary>The twin to use up; 0 while none is picked.</summary>
    private ulong _materialGuid;

    /// <summary>How many twins the list offers.</summary>
    private int _materialCount;

    private WeaponObj? Weapon => LogicWeapon.Instance.DataMgrGuid.Get(_guid);

    private WeaponObj? Material => LogicWeapon.Instance.DataMgrGuid.Get(_materialGuid);

    private bool CanEvoLvUp => LogicWeapon.CanEvoLvUp(_guid) && Material is not null;

    public void SetData(ulong guid, uint baseId, int materialCount)
    {
        _guid = guid;
        _baseId = baseId;
        _materialCount = materialCount;
        _materialGuid = 0;
        UpdateUI();
    }

    public void SetMaterial(ulong materialGuid)
    {
        _materialGuid = materialGuid;
        UpdateMaterial();
        _btnEvoLvUp.Interactable = CanEvoLvUp;
    }

    public void UpdateUI()
    {
        UpdateEvoView();
        UpdateMaterial();
        UpdateHint();
    }

    protected override void OnCreate()
    {
        _btnEvoLvUp.Clicked += OnEvolve;
        _btnBack.Clicked += static () => UIWeaponList.AskForMode(eWeaponList_UIMode.Normal);
    }

    private static string EvolutionText(uint evoLv) => UITools.GetLocalizeText("ui_weapon_8", evoLv);

    /// <summary>The skill whose row tells what the next step brings. 0 before the first step and after the last.</summary>
    private static int GetEvoLvSkillId(in CDatasetWeaponData row, uint evoLv) =>
        evoLv > 0 && evoLv < row.EvolutionSkill.Count ? row.EvolutionSkill[(int)evoLv - 1] : 0;

    /// <summary>The weapon gains one step, whatever the twin had gained.</summary>
    private void OnEvolve()
    {
        if (Material is { } twin && LogicWeapon.HasGrown(twin))
            UIConfirm.Open(Send, null, UITools.GetLocalizeText("label_weapon_twin_grown"));
        else
            Send();

        void Send() => LogicWeapon.Instance.SendEvolution(_guid, _materialGuid);
    }

    private bool HasNextStep(WeaponObj weapon) => weapon.Skilllv < LogicWeapon.GetMaxEvoLv(_baseId);

    private void UpdateEvoView()
    {
        if (Weapon is not { } weapon) return;
        if (GameDataManager.GetData<CDatasetWeaponData>(_baseId) is not { } row) return;

        var skill = GameDataManager.GetData<CDatasetSkillData>(GetEvoLvSkillId(row, weapon.Skilllv));
        _textEvoLvOld.Text = EvolutionText(weapon.Skilllv);
        _textEvoNextDescription.Text = skill is null ? "" : UITools.GetLocalizeText(skill.Value.NextDescription);
        _textEvoNextDescription.SetActive(skill is not null);
        UpdateFirstGain(row, weapon.Skilllv);

        var hasNext = HasNextStep(weapon);
        _imgEvoLvArrow.SetActive(hasNext);
        _textEvoLvNew.SetActive(hasNext);
        _bgMaterialBlock.Active = hasNext;
        _btnEvoLvUp.SetActive(hasNext);
        if (!hasNext) return;

        _textEvoLvNew.Text = $"{weapon.Skilllv + 1}";
        _btnEvoLvUp.Interactable = CanEvoLvUp;
    }

    /// <summary>No earlier step announces the first one, so it speaks for itself.</summary>
    private void UpdateFirstGain(in CDatasetWeaponData row, uint evoLv)
    {
        var isAhead = evoLv == 0 && !row.EvolutionSkill.IsEmpty;
        var first = isAhead ? GameDataManager.GetData<CDatasetSkillData>(row.EvolutionSkill[0]) : null;
        _textFirstGain.Text = first is null ? "" : UITools.GetLocalizeText(first.Value.Description);
        _textFirstGain.SetActive(first is not null);
    }

    private void UpdateMaterial()
    {
        var material = Material;
        _imageAdd.Active = material is null;
        _weaponIconItem.SetActive(material is not null);
        _textMaterial.Text = material is null ? UITools.GetLocalizeText("label_weapon_twin") : EvolutionText(material.Skilllv);
        if (material is not null) _weaponIconItem.SetData(material.Guid, material.Baseid);
    }

    private void UpdateHint()
    {
        _bgHint.Active = false;
        if (Weapon is not { } weapon) return;

        var hasNext = HasNextStep(weapon);
        _textHint.Text = UITools.GetLocalizeText(hasNext ? "ui_weapon_13" : "ui_weapon_14");
        _textHint.Color = hasNext ? _colorHintLacking : _colorHintDone;
        _bgHint.Active = !hasNext || _materialCount == 0;
    }
}
