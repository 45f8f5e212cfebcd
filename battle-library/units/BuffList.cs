using System.Runtime.InteropServices;

namespace GameCenterPlugin;

/// <summary>A buff on a unit.</summary>
internal struct ActiveBuff
{
    public BuffRule Rule;
    public Attacker Giver;
    public int Stacks;

    /// <summary>Its beats are counted from here. Renewing leaves this alone, or fast hits would never let a fire burn.</summary>
    public int Since;

    /// <summary>The last tick in which it works.</summary>
    public int Until;

    /// <summary>It waits for a stronger one of its group to end.</summary>
    public bool IsOutranked;
}

/// <summary>The buffs of one unit. Whoever changes them has the unit recalculate its values.</summary>
internal sealed class BuffList
{
    private const int UsualMost = 8;

    private readonly List<ActiveBuff> _buffs = new(UsualMost);

    public Span<ActiveBuff> All => CollectionsMarshal.AsSpan(_buffs);

    /// <summary>False when the buff was only renewed, and the unit's values stay as they are.</summary>
    public bool Add(BuffRule rule, in Attacker giver, int since, int until)
    {
        foreach (ref var buff in All)
        {
            if (buff.Rule != rule) continue;

            buff.Giver = giver;
            buff.Until = Math.Max(buff.Until, until);
            if (buff.Stacks == rule.MostStacks) return false;

            buff.Stacks++;
            return true;
        }

        _buffs.Add(new ActiveBuff { Rule = rule, Giver = giver, Stacks = 1, Since = since, Until = until });
        Rank();
        return true;
    }

    /// <summary>Removes those whose last tick lies between the two, and tells whether there were any.</summary>
    public bool RemoveEnding(int from, int to)
    {
        var before = _buffs.Count;
        for (var i = before - 1; i >= 0; i--)
        {
            if (All[i].Until >= from && All[i].Until <= to) _buffs.RemoveAt(i);
        }

        if (_buffs.Count == before) return false;

        Rank();
        return true;
    }

    public void Clear() => _buffs.Clear();

    public void AddTo(Attributes values)
    {
        foreach (ref var buff in All)
        {
            if (buff.IsOutranked) continue;
            foreach (var bonus in buff.Rule.Bonuses)
                values[bonus.Key] += bonus.Amount * buff.Stacks;
        }
    }

    /// <summary>The effects that the unit shows, each once, as far as there is room for them.</summary>
    public Span<int> Effects(Span<int> room)
    {
        var count = 0;
        foreach (ref var buff in All)
        {
            var effect = buff.Rule.Effect;
            if (effect == 0 || buff.IsOutranked || count == room.Length || room[..count].Contains(effect)) continue;
            room[count++] = effect;
        }

        return room[..count];
    }

    private void Rank()
    {
        foreach (ref var buff in All)
        {
            buff.IsOutranked = false;
            foreach (ref var other in All)
                buff.IsOutranked |= other.Rule.Outranks(buff.Rule);
        }
    }
}
