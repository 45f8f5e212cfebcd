namespace GameCenterPlugin;

/// <summary>The hits on a unit since its view last heard of any. A view shows one number a frame, and queues the rest.</summary>
internal struct HitSum
{
    private const int TicksBetweenReports = 3;

    private HitReport _sum;
    private float _largest;
    private bool _hasAny;
    private int _nextReportAt;

    /// <summary>The largest hit lends the sum its look. It is critical if any was, and blocked only if all were.</summary>
    public void Add(HitReport hit)
    {
        if (!_hasAny)
        {
            _sum = hit;
            _largest = hit.Damage;
            _hasAny = true;
            return;
        }

        var isCritical = hit.Status == Actor.DamageStatus.eCritical || _sum.Status == Actor.DamageStatus.eCritical;
        var look = hit.Damage > _largest ? hit : _sum;
        _sum = look with { Damage = _sum.Damage + hit.Damage, Status = isCritical ? Actor.DamageStatus.eCritical : look.Status };
        _largest = Math.Max(_largest, hit.Damage);
    }

    /// <param name="isLast">The unit has died, so nothing can wait.</param>
    public HitReport? Take(int now, bool isLast)
    {
        if (!_hasAny || (now < _nextReportAt && !isLast)) return null;

        _hasAny = false;
        _nextReportAt = now + TicksBetweenReports;
        return _sum;
    }
}
