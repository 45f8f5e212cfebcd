/*
 * Tests the content checker in both directions: the original content must give no finding, and a
 * small damage to a copy must give a finding of the expected rule at the expected place.
 * BrokenRows and BrokenFiles list the damages, the two theories apply them through ContentCopy,
 * and AssertFound searches what NewFindings returns. NewFindings checks the whole copy again and
 * leaves out what was already found when the copy was made. The copy is shared by the tests of the
 * class, so it has to be put back after each one.
 */
namespace LanternDrift.Tests;

/// <summary>
/// The fixture is made once, because its constructor copies the whole content and checks it in
/// full. xUnit then creates this class anew for each test case and hands it the same copy. Tests of
/// one class run one after another, which is what lets them change the same folder.
/// </summary>
public sealed class CheckerTests(ContentCopy content) : IClassFixture<ContentCopy>, IDisposable
{
    /// <summary>
    /// Paths given to ContentCopy are relative to the content folder. This one has to match the
    /// real folder, so that writing UIRank.prefab replaces the template in use and doesn't add a
    /// second one beside it.
    /// </summary>
    private const string Ui = "AddressableBundle/UI/";

    /// <summary>The rule, the row that is changed (null: removed), and how the rule's message begins.</summary>
    public static TheoryData<string, string, string?, string> BrokenRows { get; } = new()
    {
        { "RowsAreReadable", "box 1", "'Colour': 3", "box.json, row 1, Colour" },
        { "RowsAreReadable", "box 1", "'Count': 'many'", "box.json, row 1, Count" },
        { "RowsAreReadable", "box 2", "'ID': 1", "box.json, row 1, ID" },
        { "FixedRowsExist", "var_int 0", "'Value': 9", "var_int.json, row 0" },
        { "FixedRowsExist", "var_int 17", null, "var_int.json, row 17" },
        { "FixedRowsExist", "version 999", null, "version.json, row 999" },
        { "FixedRowsExist", "res_prefab 1004", null, "res_prefab.json, row 1004" },
        { "ReferencesResolve", "actor_rank 10101", "'CostItem': [2171, 4]", "actor_rank.json, row 10101, CostItem" },
        { "ReferencesResolve", "attributes 501", null, "mob.json, row 501, Attributes" },
        { "ParallelListsMatch", "level 3", "'RewardCount': [1]", "level.json, row 3, RewardCount" },
        { "ParallelListsMatch", "drop 11", "'Weights': [1]", "drop.json, row 11, Weights" },
        { "NeededFieldsAreFilled", "attributes 501", "'Radius': 0", "attributes.json, row 501, Radius" },
        { "LanguagesAgree", "text_chinesesimplified ui_team_1", null, "text_chinesesimplified.json, row ui_team_1" },
        { "LanguagesAgree", "text_chinesetraditional ui_actor_2", "'Contents': '級'",
            "text_chinesetraditional.json, row ui_actor_2" },
        { "PlaceholdersAreWellFormed", "text_d_english tutorial_02_1", "'Contents': '{1}'",
            "text_d_english.json, row tutorial_02_1" },
        { "PlaceholdersAreWellFormed", "text_english ui_team_1", "'Contents': '[%s1]'", "text_english.json, row ui_team_1" },
        { "ChineseIsSetAsChinese", "text_chinesesimplified ui_type_6", "'Contents': '毒 '",
            "text_chinesesimplified.json, row ui_type_6" },
        { "FixedTextsExist", "text_english ui_type_6", null, "text_english.json, row ui_type_6" },
        { "FixedTextsExist", "text_english ui_actor_2", "'Contents': '[%S2]'", "text_english.json, row ui_actor_2" },
        { "NamedTextsExist", "mob 501", "'Name': 'dialogue_1_01'", "mob.json, row 501, Name" },
        { "NamedTextsExist", "dialogue 101", "'Dialog': 'ui_team_1'", "dialogue.json, row 101, Dialog" },
        { "KeysAreComposed", "actor_lv 10007", "'LV': 8", "actor_lv.json, row 10007, ID" },
        { "KeysAreComposed", "weapon_rank 999901", "'LV': 40", "weapon_rank.json, row 999901, ID" },
        { "LevelsRun", "weapon_lv 7", null, "weapon_lv.json, row 8" },
        { "LevelsRun", "level_battle 2", "'EXP': 0", "level_battle.json, row 2, EXP" },
        { "LevelsRun", "attributes 101", "'GrowingType': 9", "actor.json, row 101, Attributes" },
        { "RanksRise", "actor_rank 10102", "'LV': 10", "actor_rank.json, row 10102, LV" },
        { "RanksRise", "actor_rank 10105", "'LV': 90", "actor_rank.json, row 10105, LV" },
        { "RanksRise", "weapon_rank 300101", null, "weapon_rank.json, row 300102, ID" },
        { "SkillsRun", "actor_skill 101301", null, "actor_skill.json, row 101301" },
        { "SkillsRun", "actor_skill 101202", "'Skill': 101201", "actor_skill.json, row 101202, Skill" },
        { "SkillsRun", "actor_skill 101202", "'CostItem': [], 'CostCount': []", "actor_skill.json, row 101202, CostItem" },
        { "SkillsRun", "actor_skill 101406", "'CostItem': [], 'CostCount': []", "actor_skill.json, row 101406, CostItem" },
        { "EvolutionsExist", "actor_skill 102406", null, "actor_skill.json, row 102406" },
        { "EvolutionsExist", "actor_lv_evolution 6", null, "actor_lv_evolution.json, row 6" },
        { "SkillTextsTellTheAmount", "bullet 101201", "'BulletAttack': 20", "skill.json, row 101201, Description" },
        { "KeepersAreArmed", "actor 101", "'DefaultWeapon': 3004", "actor.json, row 101, DefaultWeapon" },
        { "KeepersAreArmed", "actor 101", "'SubWeapon': [4001, 4002, 4003, 3002]", "actor.json, row 101, SubWeapon" },
        { "KeepersAreArmed", "actor 101", "'SubWeaponRank': [0, 1, 1, 3]", "actor.json, row 101, SubWeaponRank" },
        { "ArsenalsEnd", "weapon 3002", "'Arsenal': 300104", "weapon.json, row 3001, Arsenal" },
        { "ArsenalsEnd", "arsenal 300103", null, "arsenal.json, row 300104" },
        { "MergesLeadOutside", "arsenal 300101", "'CombineArsenal': [300205]", "arsenal.json, row 300101, CombineArsenal" },
        { "ScrapIsCopper", "weapon 3001", "'TransformItem': [2011, 1002]", "weapon.json, row 3001, TransformItem" },
        { "StagesOfferSupports", "stage 101", "'DefaultWeapon': [1, 1, 0]", "stage.json, row 101, DefaultWeapon" },
        { "StagesOfferSupports", "stage_default 1", "'WeaponDefault': [4001]", "stage_default.json, row 1" },
        { "KindsAndElementsAreKnown", "weapon 3003", "'WeaponType': 5", "weapon.json, row 3003, WeaponType" },
        { "AreasAreDrawnAtTheirRadius", "bullet 3001011", "'Model': 'AddressableBundle/model/shot/pistol.prefab'",
            "bullet.json, row 3001011, Model" },
        { "BlowsShowFirst", "bullet 5910", "'Radius': 3", "bullet.json, row 5911, Radius" },
        { "BlowsShowFirst", "bullet 5911", "'MovementScript': 'Hold(0.5)'", "bullet.json, row 5911, MovementScript" },
        { "BlowsShowFirst", "behavior 591", "'BulletScript': 'At(5910, 1, 0)'", "bullet.json, row 5910" },
        { "BlowsShowFirst", "behavior 503", "'FXScript': ''", "mob.json, row 503, Behavior" },
        { "StagesHaveOneBlock", "world_block 3002", "'Stage': [303, 101]", "stage.json, row 101" },
        { "MapsLeadToAnEnd", "stage_map 303", "'NextNode': [302]", "stage_map.json, row 302, NextNode" },
        { "MapsLeadToAnEnd", "stage_map 303", "'NextNode': [404]", "stage_map.json, row 303, NextNode" },
        { "MapsLeadToAnEnd", "stage_map 401", "'NextNode': [402]", "stage_map.json, row 403, ID" },
        { "MapsLeadToAnEnd", "stage_map 101", "'Order': 2", "stage.json, row 301, Map" },
        { "NodesMatchTheirMap", "stage_node 10102", null, "stage.json, row 101, Node" },
        { "NodesMatchTheirMap", "stage_node 99", "'Group': 101, 'Order': 9", "stage_node.json, row 99, Group" },
        { "StagesCostWhatTheirLegsCost", "stage_section 10504", "'CostCount': 9", "stage.json, row 105, CostCount" },
        { "StagesOpen", "stage 101", "'UnlockStage': 103", "stage.json, row 102, UnlockStage" },
        { "StagesOpen", "stage 202", "'UnlockStage': 201", "stage.json, row 202, UnlockStage" },
        { "SectionsCanBePlayed", "stage_section 10102", "'CostItem': 1002", "stage_section.json, row 10102, CostItem" },
        { "SectionsCanBePlayed", "stage_section 10102", "'DefaultWaveGroup': 0",
            "stage_section.json, row 10102, DefaultWaveGroup" },
        { "SectionsCanBePlayed", "stage_section 10201", "'TypeVar': [77]", "stage_section.json, row 10201, TypeVar" },
        { "TargetsFitTheirType", "stage_section 10507", "'ClearVar': [592, 1]", "stage_section.json, row 10507, ClearVar" },
        { "TargetsFitTheirType", "stage_section 10302", "'TimeLimit': 30", "stage_section.json, row 10302, TimeLimit" },
        { "HelpfulElementsHelpMost", "stage_wave 102", "'Mob1': [592]",
            "stage_section.json, row 10101, FavorableType: write [4]" },
        { "ScenesAreComplete", "stage_scene 1", "'TriggerObjs': ['gate', '0,0,0;1']", "stage_scene.json, row 1, TriggerObjs" },
        { "StorySquadsAreComplete", "stage_actor 1", "'ActorSkill': [1, 1]", "stage_actor.json, row 1, ActorSkill" },
        { "ScriptsAreUnderstood", "bullet 1", "'MovementScript': 'Fly(3)'", "bullet.json, row 1, MovementScript" },
        { "ScriptsAreUnderstood", "bullet 1", "'MovementScript': 'Line(Min(1, 2))'", "bullet.json, row 1, MovementScript" },
        { "ScriptsAreUnderstood", "bullet 1", "'MovementScript': 'Hold(2 *)'", "bullet.json, row 1, MovementScript" },
        { "ScriptsAreUnderstood", "buff 3", "'BehaviorScript': 'Add(230, -50)'", "buff.json, row 3, BehaviorScript" },
        { "ScriptsAreUnderstood", "mob 501", "'EndBulletScript': 'Ring(4, 1); Summon(9, 2)'", "mob.json, row 501" },
        { "ScriptsAreUnderstood", "bullet 101105", null, "behavior.json, row 101101, BulletScript" },
        { "ItemsTurnIntoSomething", "item 7101", "'TransformItem': [3001]", "item.json, row 7101, TransformItem" },
        { "KeepersAndWeaponsCanBeHad", "item 11003", null, "weapon.json, row 3003, ID" },
        { "CostsCanBeEarned", "actor_rank 10101", "'CostItem': [2171, 1034]", "actor_rank.json, row 10101, CostItem" },
        { "SourcesGiveTheItem", "item 2015", "'Access': [1, 2001, 204]", "item.json, row 2015, Access" },
        { "SourcesGiveTheItem", "item 2202", "'Access': [17, 1]", "item.json, row 2202, Access" },
        { "SourcesGiveTheItem", "item 2101", "'Access': [1, 1001, 102]", "item.json, row 2101, Access" },
        { "LotteriesCanBeDrawn", "drop 1", "'Weights': []", "drop.json, row 1, Weights" },
        { "LotteriesCanBeDrawn", "drop_group 1", "'RandomDropID': []", "gacha_config.json, row 1, Drop" },
        { "LotteriesCanBeDrawn", "gacha_config 1", "'CostType2': 2101", "gacha_config.json, row 1, CostType2" },
        { "GroupsStandTogether", "gacha_config 2", "'Order': 9", "gacha_config.json, row 2, Order" },
        { "ConditionsCanBeMet", "task 1107", "'ConditionType': 12", "task.json, row 1107, ConditionType" },
        { "ConditionsCanBeMet", "task_main 1001", "'ConditionValue': 999", "task_main.json, row 1001, ConditionValue" },
        { "ConditionsCanBeMet", "task 1111", "'Name': 'task_1107_name'", "task.json, row 1111, Name" },
        { "RedirectionsLeadSomewhere", "task 1108", "'Redirection': 13", "task.json, row 1108, Redirection" },
        { "RedirectionsLeadSomewhere", "item 2001", "'Access': [1, 1001, 301]", "item.json, row 2001, Access" },
        { "FixedTasksKeepTheirPromise", "task_main 1002", "'RewardItem': [7105]", "task_main.json, row 1002, RewardItem" },
        { "FixedTasksKeepTheirPromise", "task 1203", "'ConditionValue': [1051]", "task.json, row 1203, ConditionValue" },
        { "FixedTasksKeepTheirPromise", "task 1105", "'ConditionCount': [9000]", "task.json, row 1105, ConditionCount" },
        { "ServerRowsResolve", "unlock 1", "'Value1': 999", "unlock.json, row 1, Value1" },
        { "LinesFollowEachOther", "dialogue 103", null, "dialogue.json, row 104, Order" },
        { "LinesFollowEachOther", "dialogue 103", "'NextDialog': 40", "dialogue.json, row 103, NextDialog" },
        { "QuestionsHaveAnswers", "dialogue 103", "'Type': 2", "dialogue.json, row 103, Type" },
        { "QuestionsHaveAnswers", "dialogue 305", "'Flag': [3]", "dialogue.json, row 305, Flag" },
        { "StagingResolves", "dialogue 103", "'RightImg': '1019'", "dialogue.json, row 103, RightImg" },
        { "StagingResolves", "res_prefab 104", "'Path': 'any'", "res_prefab.json, row 104, ID" },
        { "AskedGroupsExist", "guidance 1901", null, "guidance.json, Group: the game asks for group 19" },
        { "StepsEnd", "guidance 807", "'Next': 901", "guidance.json, row 807, Next" },
        { "StepsEnd", "guidance 905", "'Next': 901", "guidance.json, row 901, Next" },
        { "StepsEnd", "guidance 899", "'Group': 8, 'Next': 801", "guidance.json, row 899, ID" },
        { "ControlsExist", "guidance 1501", "'ClickButton': 'StageButton_9'", "guidance.json, row 1501, ClickButton" },
        { "AddressesExist", "item 2001", "'Icon': 'AddressableBundle/Icon/none.png'", "item.json, row 2001, Icon" },
    };

    /// <summary>The rule, the file that is replaced (null: removed), and how the rule's message begins.</summary>
    public static TheoryData<string, string, string?, string> BrokenFiles { get; } = new()
    {
        { "TablesExist", ContentCopy.TablesFolder + "/var_float.json", null, "var_float.json" },
        { "CatalogIsReadable", "more.addresses", "a.png gone.svg", "more.addresses:1" },
        { "CatalogIsReadable", "Torn.prefab", "<object>", "Torn.prefab:1" },
        { "CatalogIsReadable", "torn.svg", "<svg", "torn.svg:1" },
        { "CatalogIsReadable", "more.addresses", "a.png Kit/kit.svg#icon-golt", "Kit/kit.svg: no symbol" },
        { "CatalogIsReadable", "AddressableBundle/World/things.txt", "figure crate\nbocks", "AddressableBundle/World/things.txt:2" },
        { "ModelsExist", "Crate.prefab", "<object>\n<figure model='crade'/></object>", "Crate.prefab:2, model" },
        { "NamedTextsExist", "Sign.prefab", "<object>\n<text text='label_unheard_of'/></object>", "Sign.prefab:2, text" },
        { "ControlsExist", Ui + "UIRank/UIRank.prefab", "<object component='UIGuideItem'><object name='MyPlace'/></object>",
            "guidance.json, row 601" },
        { "AddressesExist", "AddressableBundle/Icon/UI/ActorListFrame_Top5.svg", null, "workshop/checker/lists/addresses.txt" },
        { "TemplatesHoldWhatIsNeeded", "AddressableBundle/model/mob/mob_501.prefab", "<object/>", "mob.json, row 501, Model" },
    };

    /// <summary>
    /// Reads the original folder and not the copy. NewFindings would hide a fault that the content
    /// had from the start, because it counts as known there; here such a fault fails the test, and
    /// the message lists the findings one per line.
    /// </summary>
    [Fact]
    public void The_content_keeps_every_rule()
    {
        var findings = Checker.Check(new Review(ContentCopy.Original));
        Assert.True(findings.Count == 0, string.Join('\n', findings));
    }

    /// <summary>
    /// The damaged row and the row in the message are often different, because a rule reports where
    /// the problem shows. Removing row 501 of attributes, for example, is reported for row 501 of
    /// mob, whose Attributes field now leads nowhere. Likewise, changing the ID of row 2 of box to
    /// 1 is reported for row 1, the key that is now given twice. When adding a case, work out which
    /// row the rule looks at, not which one was edited.
    /// </summary>
    [Theory]
    [MemberData(nameof(BrokenRows))]
    public void A_broken_row_is_found_and_named(string rule, string row, string? fields, string message)
    {
        // The text is a table name and a key with one space between them, so "var_int 17" edits
        // row 17 of var_int.json. Edit compares keys as text, which lets numbers and names such as
        // ui_team_1 be given in the same way. A key that isn't in the table adds a row, so a
        // mistyped key doesn't fail by itself.
        content.Edit(row.Split(' ')[0], row.Split(' ')[1], fields);
        AssertFound(rule, message);
    }

    [Theory]
    [MemberData(nameof(BrokenFiles))]
    public void A_broken_file_is_found_and_named(string rule, string path, string? text, string message)
    {
        // Files have to be changed through the copy and not directly. Write notes the path, and
        // outside the tables folder only noted paths are restored, so a direct change there would
        // stay for the tests that follow.
        content.Write(path, text);
        AssertFound(rule, message);
    }

    /// <summary>
    /// With the item table unreadable, the references to items in other tables can't be resolved
    /// either. The checker is expected to name the cause alone and not bury it under those
    /// consequences.
    /// </summary>
    [Fact]
    public void A_torn_table_is_told_without_all_that_follows_from_it()
    {
        content.Write(ContentCopy.TablesFolder + "/item.json", "[\n{\"ID\": 1}\n{\"ID\": 2}\n]");

        // Single is the point of this test: one more new finding fails it, even if the first is
        // right.
        Assert.StartsWith("item.json: no valid JSON from line 3", Assert.Single(content.NewFindings()).ToString());
    }

    /// <summary>
    /// Takes the rule names in the first column of both tables away from the names the checker
    /// knows; what remains has no case. A new rule therefore needs at least one row in BrokenRows
    /// or BrokenFiles. A misspelt rule name in a case isn't noticed here, but that case fails by
    /// itself, since no finding carries the name.
    /// </summary>
    [Fact]
    public void Every_rule_has_a_case_that_breaks_it() =>
        Assert.Empty(Checker.RuleNames.Except(BrokenRows.Concat(BrokenFiles).Select(row => row[0])));

    /// <summary>
    /// The counterpart of the ControlsExist case in BrokenFiles. There MyPlace merely lies inside
    /// an object with the component UIGuideItem, and row 601 of guidance is reported. Here MyPlace
    /// gets the component itself, but only by way of two other files.
    /// </summary>
    [Fact]
    public void A_control_may_come_from_an_include_or_a_style()
    {
        // The template keeps nothing but the include, so the control can't be found in it
        // directly.
        content.Write(Ui + "UIRank/UIRank.prefab", "<object><include src='Mine.include'/></object>");
        // This gives the name but no component; the style named here has to supply it.
        content.Write("Mine.include", "<object name='MyPlace' style='pointed-at-in-a-test'/>");
        // The last link of the chain. The style name must be the same as in the include, or
        // MyPlace stays without its component.
        content.Write("Styles/test.xml", "<styles><style name='pointed-at-in-a-test' component='UIGuideItem'/></styles>");

        // Only this rule is looked at, because emptying the UIRank template may well upset others.
        Assert.DoesNotContain(content.NewFindings(), finding => finding.Rule == "ControlsExist");
    }

    /// <summary>
    /// The first half proves that the stray picture is listed at all. Without it, the second half
    /// would also pass if the list never contained the file.
    /// </summary>
    [Fact]
    public void A_file_is_unnamed_until_a_template_names_it()
    {
        // Kept without an extension, because the file and the template that names it use different
        // ones.
        const string Picture = "AddressableBundle/Art/stray";
        content.Write(Picture + ".svg", "<svg/>");
        // Review gives a new object at each call, so the second question below is put to a review
        // made after the template was written.
        Assert.Contains(Picture + ".svg", Checker.Unnamed(content.Review()));

        // The template asks for stray.png while the folder holds stray.svg. The two must count as
        // the same picture, or a drawing in use would be listed as unnamed.
        content.Write("Sign.prefab", $"<image picture='{Picture}.png'/>");
        Assert.DoesNotContain(Picture + ".svg", Checker.Unnamed(content.Review()));
    }

    /// <summary>
    /// xUnit calls this after each test case, also after a failed one. If the damage stayed, its
    /// findings would appear in the next case as new ones, since the known findings were collected
    /// once, from the undamaged copy. The folder itself is removed by the fixture.
    /// </summary>
    public void Dispose() => content.Undo();

    /// <summary>
    /// Rule and beginning must belong to the same finding. Other new findings are allowed, because
    /// one damage can break several rules at once: a removed row may be missed by each rule that
    /// reads it. Only the beginning is compared, so the wording of the reason can change without
    /// touching the cases, and the comparison is ordinal so that it doesn't depend on the language
    /// of the machine.
    /// </summary>
    private void AssertFound(string rule, string message) => Assert.Contains(content.NewFindings(),
        finding => finding.Rule == rule && finding.ToString().StartsWith(message, StringComparison.Ordinal));
}
