namespace GameCenterPlugin;

/// <summary>The squad's weapons and skills: handing them out, aiming them and using them.</summary>
internal sealed class Arms(Battle battle)
{
    /// <summary>More than any set of cards gives one keeper.</summary>
    private const int MostWeapons = 32;

    /// <summary>A keeper faces an enemy within this distance, and otherwise the way it walks.</summary>
    private const float WatchingDistance = 7;

    /// <summary>So long before its main weapon strikes, it turns to whom it will hit.</summary>
    private const float SecondsToTurn = 0.25f;

    /// <summary>Between two strikes, in one tick. It keeps up with a single enemy who walks round the keeper.</summary>
    private static readonly Vector2 _slowTurn = Geometry.Direction(2);

    /// <summary>Adds a weapon, or raises the one with its guid or else its id.</summary>
    public void Give(Keeper keeper, WeaponSheet sheet)
    {
        var held = keeper.Weapons.Find(weapon => sheet.Guid != 0 && weapon.Sheet.Guid == sheet.Guid)
            ?? keeper.Weapons.Find(weapon => weapon.Sheet.Id == sheet.Id);
        var weapon = held ?? new Weapon(keeper);
        if (!weapon.Become(sheet, battle.Rules)) return;

        if (held is null && keeper.Weapons.Count < MostWeapons) keeper.Weapons.Add(weapon);
        RenewLastingBuffs();
    }

    public void Merge(Keeper keeper, int weaponId, int partnerId)
    {
        var weapon = keeper.Weapons.Find(weapon => weapon.Sheet.Id == weaponId);
        if (weapon?.MergeWith(partnerId, battle.Rules) == true) RenewLastingBuffs();
        else battle.Rules.Warn($"Keeper {keeper.TableId} can't merge weapon {weaponId} with {partnerId}");
    }

    /// <summary>What a weapon has dealt: an owned one is known by its guid, any other by its keeper and its id.</summary>
    public float DamageOf(int actorId, int weaponId, ulong guid)
    {
        foreach (var keeper in battle.Squad.Members)
        {
            foreach (var weapon in keeper.Weapons)
            {
                var isMeant = guid != 0 ? weapon.Sheet.Guid == guid : keeper.TableId == actorId && weapon.Sheet.Id == weaponId;
                if (isMeant) return weapon.DamageDealt;
            }
        }

        return 0;
    }

    /// <summary>A support goes on working for the others when its holder has fallen.</summary>
    public void RenewLastingBuffs()
    {
        var members = battle.Squad.Members.ToArray();
        var supports = members.SelectMany(keeper => keeper.Weapons).Where(weapon => weapon.IsSupport).ToArray();
        foreach (var keeper in members.Where(keeper => !keeper.IsGone))
            battle.Buffs.SetLasting(keeper, LastingBuffs(keeper, supports));
    }

    public void Fire()
    {
        foreach (var keeper in battle.Squad.Members)
        {
            if (keeper.IsGone) continue;

            var gap = TakeAim(keeper);
            foreach (var weapon in keeper.Weapons)
            {
                if (weapon.IsReady(battle.Now) && (gap <= weapon.Behavior!.Range || keeper.OrderedAim is not null))
                    Use(keeper, weapon);
            }

            if (IsWorthUsing(keeper.BattleSkill, gap, healsBelow: 1)) CastBattleSkill(keeper);
        }
    }

    /// <param name="gap">To the nearest enemy.</param>
    /// <param name="healsBelow">The share of health that somebody must be under for healing to be worth it.</param>
    public bool IsWorthUsing(Ability ability, float gap, float healsBelow)
    {
        if (ability.Behavior is not { } behavior) return false;

        return behavior.OnlyHeals ? battle.Squad.LowestHealth < healsBelow : gap <= behavior.Range;
    }

    public void CastBattleSkill(Keeper keeper)
    {
        if (CanUse(keeper, keeper.BattleSkill)) Use(keeper, keeper.BattleSkill);
    }

    public void CastUltimate(Keeper keeper)
    {
        if (keeper.Energy < keeper.FullEnergy || !CanUse(keeper, keeper.Ultimate)) return;

        keeper.AddEnergy(-keeper.FullEnergy);
        Use(keeper, keeper.Ultimate);
    }

    private static IEnumerable<(BuffRule, Weapon?)> LastingBuffs(Keeper keeper, Weapon[] supports)
    {
        foreach (var skill in keeper.Passives)
        {
            if (skill?.Buff is { } buff) yield return (buff, null);
        }

        foreach (var weapon in keeper.Weapons.Union(supports))
        {
            foreach (var skill in weapon.Evolutions.Prepend(weapon.Skill))
            {
                if (skill?.Buff is { } buff) yield return (buff, weapon);
            }
        }
    }

    /// <summary>Returns the gap to the nearest enemy.</summary>
    private float TakeAim(Keeper keeper)
    {
        var enemy = battle.Targets.Nearest(Side.Creatures, keeper.Position);
        var gap = enemy?.GapTo(keeper.Position) ?? float.PositiveInfinity;

        if (keeper.OrderedAim is { } ordered) keeper.Aim = ordered;
        else if (enemy is not null) keeper.Aim = Geometry.Towards(keeper.Position, enemy.Position, keeper.Aim);

        Face(keeper, isEnemyNear: gap <= WatchingDistance);
        return gap;
    }

    /// <summary>
    /// In a crowd another enemy is the nearest in every other tick. Who followed them all would spin like a top.
    /// </summary>
    private void Face(Keeper keeper, bool isEnemyNear)
    {
        if (keeper.OrderedAim is not null || (isEnemyNear && IsAboutToStrike(keeper))) keeper.Heading = keeper.Aim;
        else if (isEnemyNear) keeper.Heading = Geometry.TurnTowards(keeper.Stance, keeper.Aim, _slowTurn);

        keeper.Stance = keeper.Heading;
    }

    private bool IsAboutToStrike(Keeper keeper) =>
        keeper.MainWeapon is not { } weapon || weapon.Wait - weapon.Waited(battle.Now) <= SecondsToTurn;

    private bool CanUse(Keeper keeper, Ability ability) =>
        battle.Referee.IsFighting && !keeper.IsGone && ability.IsReady(battle.Now);

    private void Use(Keeper keeper, Ability ability)
    {
        ability.NoteUse(battle.Now);

        // A skill comes without the notice that the main weapon gives, so the keeper turns only now.
        if (ability is not Weapon) keeper.Stance = keeper.Aim;
        battle.Volleys.Perform(keeper, ability.Behavior!, ability as Weapon);
    }
}
