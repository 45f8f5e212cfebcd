/*
 * Remembers shots by Uid, each with the time at which it may hit again. Add writes over the first
 * expired mark, so the list grows only while all marks still run.
 */
namespace GameCenterPlugin;

/// <summary>The shots that have hit a unit and may not again yet.</summary>
internal sealed class HitMemory
{
    private const int UsualMost = 48;

    private readonly List<(ulong Shot, int Until)> _marks = new(UsualMost);

    public bool Holds(Shot shot, int now)
    {
        foreach (var mark in _marks)
        {
            if (mark.Shot == shot.Uid && now < mark.Until) return true;
        }

        return false;
    }

    public void Add(Shot shot, int now, int duration)
    {
        // Added at 100 for 5, a mark holds through 104 and is free at 105.
        var mark = (shot.Uid, now + duration);
        for (var i = 0; i < _marks.Count; i++)
        {
            if (_marks[i].Until > now) continue;

            _marks[i] = mark;
            return;
        }

        _marks.Add(mark);
    }

    public void Clear() => _marks.Clear();
}
