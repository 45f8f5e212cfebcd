namespace LanternDrift.Tests;

/// <summary>The choices of a voyage: level-ups, supports and chests.</summary>
internal sealed class Deck
{
    private readonly Tables _tables;
    private readonly Random _random;
    private readonly Player _player;
    private readonly List<Card> _cards = [];

    public Deck(Trial trial, Tables tables, Random random)
    {
        _tables = tables;
        _random = random;
        _player = trial.Player;

        void Add(int keeper, int weapon) => _cards.Add(new Card(keeper, tables.Get<CDatasetWeaponData>(weapon), tables));

        foreach (var keeper in trial.Team.Keepers.Select(tables.Get<CDatasetActorData>))
        {
            Add(keeper.ID, keeper.DefaultWeapon);
            foreach (var (weapon, rank) in keeper.SubWeapon.Zip(keeper.SubWeaponRank))
            {
                if (trial.Rank >= rank) Add(keeper.ID, weapon);
            }
        }

        var supports = tables.Get<CDatasetStage_defaultData>(tables.Get<CDatasetStageData>(trial.Stage).DefaultWeapon[0]);
        foreach (var support in supports.WeaponDefault)
            Add(trial.Team.Keepers[0], support);

        LeadersWeapon.Level = 1;
    }

    public IEnumerable<Card> Held => _cards.Where(card => card.IsHeld);

    private Card LeadersWeapon => _cards[0];

    /// <summary>Keepers who wait come first.</summary>
    public Card? ChooseAtLevelUp(int level, Battle battle)
    {
        LookAround(battle);
        var joined = _cards.Where(card => !card.IsSupport && battle.Squad.Find(card.Keeper) is not null).ToArray();
        var newcomers = _cards.Where(card => card.IsWorn && !joined.Contains(card) && CardRules.HasRoom(joined));
        var weapons = CardRules.Weapons(joined, level, _tables, _random);
        return Choose(newcomers.Concat(weapons), wanted: card => card == LeadersWeapon);
    }

    public Card? ChooseSupport(Battle battle)
    {
        LookAround(battle);
        var supports = CardRules.Supports(_cards.Where(card => card.IsSupport), _random);
        return Choose(supports, wanted: card => !card.IsHeld && LeadersWeapon.Partners.Contains(card.Id));
    }

    /// <summary>Each arrow raises something that is held. Two may stop on the same.</summary>
    public List<Card> OpenChest(int boxId)
    {
        var sectors = Held.Where(card => card.CanGrow).ToArray();
        if (sectors.Length == 0) return [];

        var box = _tables.Get<CDatasetBoxData>(boxId);
        var drawn = _random.Next(box.Weights.Sum());
        var arrows = box.Count.Zip(box.Weights).First(option => (drawn -= option.Second) < 0).First;
        var won = _random.GetItems(sectors, arrows).ToList();
        foreach (var card in won.Where(card => card.CanGrow))
            card.Level++;

        return won;
    }

    private void LookAround(Battle battle)
    {
        foreach (var card in _cards)
        {
            card.IsAtHand = battle.Squad.Find(card.Keeper) is { IsGone: false };
            card.CanMerge = PartnerFor(card) != 0;
        }
    }

    private int PartnerFor(Card card) =>
        card.MergedWith != 0 ? 0 : Held.FirstOrDefault(held => card.Partners.Contains(held.Id))?.Id ?? 0;

    private Card AnyOf(List<Card> offer) => offer[_random.Next(offer.Count)];

    /// <summary>People take whoever would come aboard, then a merge, and else go on with what they have raised most.</summary>
    private static Card LikedBest(List<Card> offer) =>
        offer.Find(card => card is { IsWorn: true, IsHeld: false }) ?? offer.Find(card => !card.CanGrow) ?? offer.MaxBy(card => card.Level)!;

    private Card? Choose(IEnumerable<Card> candidates, Predicate<Card> wanted)
    {
        var offer = candidates.Take(GlobalDefine.BattleCommonSelectMax).ToList();
        if (offer.Count == 0) return null;

        var card = _player switch
        {
            Player.Person => LikedBest(offer),
            Player.Collector => offer.Find(wanted) ?? AnyOf(offer),
            _ => AnyOf(offer),
        };
        if (card.CanGrow) card.Level++;
        else card.MergedWith = PartnerFor(card);
        return card;
    }
}
