namespace LanternDrift.Tests;

/// <summary>The choices of a voyage, offered by the rules of the client's level-up, merge and chest panels.</summary>
internal sealed class Deck
{
    /// <summary>The game variable that says for how many level-ups only found weapons are offered.</summary>
    private const int EarlyLevelsVariable = 12;

    private readonly Tables _tables;
    private readonly Random _random;
    private readonly bool _picksForMerge;
    private readonly List<Card> _cards = [];

    public Deck(Trial trial, Tables tables, Random random)
    {
        _tables = tables;
        _random = random;
        _picksForMerge = trial.Player == Player.Collector;

        void Add(int keeper, int weapon) => _cards.Add(new Card(keeper, tables.Get<CDatasetWeaponData>(weapon), tables));

        foreach (var keeper in trial.Keepers.Select(tables.Get<CDatasetActorData>))
        {
            Add(keeper.ID, keeper.DefaultWeapon);
            foreach (var (weapon, rank) in keeper.SubWeapon.Zip(keeper.SubWeaponRank))
            {
                if (trial.Rank >= rank) Add(keeper.ID, weapon);
            }
        }

        var supports = tables.Get<CDatasetStage_defaultData>(tables.Get<CDatasetStageData>(trial.Stage).DefaultWeapon[0]);
        foreach (var support in supports.WeaponDefault) Add(trial.Keepers[0], support);

        LeadersWeapon.Level = 1;
    }

    public IEnumerable<Card> Held => _cards.Where(card => card.IsHeld);

    private Card LeadersWeapon => _cards[0];

    /// <summary>Keepers who wait come first. Cards of the fallen are not offered.</summary>
    public Card? ChooseAtLevelUp(int level, Battle battle)
    {
        var hasRoom = Held.Count(card => !card.IsSupport) < GlobalDefine.BattleCommonWeaponMax;
        var isEarly = level <= _tables.Get<CDatasetVar_intData>(EarlyLevelsVariable).Value + 1;

        var newcomers = _cards.Where(card => hasRoom && card is { IsWorn: true, IsHeld: false });
        var weapons = Shuffled(card => !card.IsSupport && IsFighting(card, battle))
            .Where(card => (card.IsFound || !isEarly) && (card.IsHeld || hasRoom))
            .Where(card => card.CanRise || PartnerFor(card) != 0);
        return Choose(newcomers.Concat(weapons), wanted: card => card == LeadersWeapon);
    }

    public Card? ChooseSupport(Battle battle)
    {
        var supports = Shuffled(card => card.IsSupport && card.CanRise && IsFighting(card, battle));
        return Choose(supports, wanted: card => !card.IsHeld && LeadersWeapon.Partners.Contains(card.Id));
    }

    /// <summary>Each arrow raises something that is held. Two may stop on the same.</summary>
    public List<Card> OpenChest(int boxId)
    {
        var sectors = Held.Where(card => card.CanRise).ToArray();
        if (sectors.Length == 0) return [];

        var box = _tables.Get<CDatasetBoxData>(boxId);
        var drawn = _random.Next(box.Weights.Sum());
        var arrows = box.Count.Zip(box.Weights).First(option => (drawn -= option.Second) < 0).First;
        var won = _random.GetItems(sectors, arrows).ToList();
        foreach (var card in won.Where(card => card.CanRise)) card.Level++;
        return won;
    }

    private static bool IsFighting(Card card, Battle battle) => battle.Squad.Find(card.Keeper) is { IsGone: false };

    private int PartnerFor(Card card) =>
        card.MergedWith != 0 ? 0 : Held.FirstOrDefault(held => card.Partners.Contains(held.Id))?.Id ?? 0;

    private Card[] Shuffled(Func<Card, bool> isCandidate)
    {
        var cards = _cards.Where(isCandidate).ToArray();
        _random.Shuffle(cards);
        return cards;
    }

    private Card? Choose(IEnumerable<Card> candidates, Predicate<Card> wanted)
    {
        var offer = candidates.Take(GlobalDefine.BattleCommonSelectMax).ToList();
        if (offer.Count == 0) return null;

        var card = (_picksForMerge ? offer.Find(wanted) : null) ?? offer[_random.Next(offer.Count)];
        if (card.CanRise) card.Level++;
        else card.MergedWith = PartnerFor(card);
        return card;
    }
}
