using Match3.ECS;
using Match3.ECS.Components.Items;
using Match3.ECS.Systems;
using Match3.Infrastructure;

namespace Match3.Tests;

/// <summary>The rules that item entities carry themselves.</summary>
public class ItemEntitiesTests
{
    private readonly Contexts _contexts = new();

    [Fact]
    public void Booster_kind_is_told_by_its_type()
    {
        (BoosterType Type, string Kinds)[] cases =
        [
            (BoosterType.Undefined, ""),
            (BoosterType.Bomb, "Bomb"),
            (BoosterType.Frog, "Frog"),
            (BoosterType.RocketRow, "Rocket RocketRow"),
            (BoosterType.RocketColumn, "Rocket RocketColumn"),
            (BoosterType.Rainbow, "Rainbow"),
        ];
        Assert.Equal("", KindsOf(_contexts.items.CreateEntity()));
        foreach (var (type, kinds) in cases)
        {
            var item = _contexts.items.CreateEntity();
            item.AddBooster(type);
            Assert.Equal(kinds, KindsOf(item));
            Assert.True(item.IsSelectable);
        }

        static string KindsOf(ItemsEntity item) => string.Join(" ", new[]
        {
            item.IsBomb ? "Bomb" : "", item.IsFrog ? "Frog" : "", item.IsRocket ? "Rocket" : "",
            item.IsRocketRow ? "RocketRow" : "", item.IsRocketColumn ? "RocketColumn" : "", item.IsRainbow ? "Rainbow" : "",
        }.Where(kind => kind != ""));
    }

    [Fact]
    public void Giving_up_one_reason_unlocks_the_item_whoever_else_locked_it()
    {
        var item = _contexts.items.CreateEntity();
        item.IsMatchLocked = true;
        item.IsCoverLocked = true;
        Assert.True(item is { IsMatchLocked: true, IsCoverLocked: true, IsExplodeLocked: false });

        item.IsCoverLocked = false;

        Assert.True(item is { isLocked: false, isCovered: false, isMatched: true, IsMatchLocked: false });
    }

    [Fact]
    public void Booster_targets_accept_their_uses()
    {
        var accepted = new Dictionary<Target, BoosterTargetType[]>
        {
            [Target.GEM] = Enum.GetValues<BoosterTargetType>(),
            [Target.BOOSTER] = [BoosterTargetType.Rainbow, BoosterTargetType.Rocket, BoosterTargetType.Bomb, BoosterTargetType.Frog],
            [Target.RAINBOW_BOOSTER] =
            [
                BoosterTargetType.RainbowAndRainbow, BoosterTargetType.RainbowAndRocket,
                BoosterTargetType.RainbowAndBomb, BoosterTargetType.RainbowAndFrog,
            ],
        };
        // The other targets want the one use of the same name: ROCKET_FROG wants RocketAndFrog.
        foreach (var target in Enum.GetValues<Target>().Where(target => target >= Target.RAINBOW && target != Target.RAINBOW_BOOSTER))
            accepted[target] = [Enum.Parse<BoosterTargetType>(target.ToString().Replace("_", "And"), ignoreCase: true)];

        var used = _contexts.items.CreateEntity();
        foreach (var (type, uses) in accepted)
        {
            var target = CreateTarget(type, null);
            Assert.Equal(uses, Enum.GetValues<BoosterTargetType>().Where(use =>
            {
                used.ReplaceBoosterReadyToCollect(use);
                return used.IsMatchesTargetParams(target);
            }));
        }
    }

    [Fact]
    public void Coloured_target_wants_its_colour()
    {
        var fire = CreateTarget(Target.GEM, ElementColor.Fire);
        var gem = _contexts.items.CreateEntity();
        Assert.False(gem.IsMatchesTargetParams(fire));
        gem.AddColor(ElementColor.Water);
        Assert.False(gem.IsMatchesTargetParams(fire));
        gem.ReplaceColor(ElementColor.Fire);
        Assert.True(gem.IsMatchesTargetParams(fire));
        Assert.True(gem.IsMatchesTargetParams(CreateTarget(Target.GEM, null)));
    }

    [Fact]
    public void Each_kind_counts_at_its_own_moment()
    {
        (string Kind, Func<ITargetable> Create, bool WhenDestroying, bool WhenDestroyed)[] cases =
        [
            ("gem", () => Item(item => item.isGem = true), true, false),
            ("lotus", () => Item(item => item.isLotus = true), false, true),
            ("book", () => Item(item => item.isBook = true), false, true),
            ("used booster", () => Item(item => item.AddBoosterReadyToCollect(BoosterTargetType.Bomb)), false, true),
            ("cauldron", () => Item(item => item.AddCauldron(true)), false, true),
            ("cauldron part", () => Item(item => item.AddCauldron(false)), false, false),
            ("ice", () => _contexts.itemStates.CreateEntity(), true, false),
            ("box", () => Front(item => item.isBox = true), false, true),
            ("ignored box", () => Front(item => item.isIgnoreAsTarget = true), false, false),
            ("small amethyst", () => Front(item => Amethyst(item, 1)), true, true),
            ("large amethyst", () => Front(item => Amethyst(item, 2)), false, false),
            ("fog", () => _contexts.backItems.CreateEntity(), false, true),
        ];
        foreach (var (kind, create, whenDestroying, whenDestroyed) in cases)
        {
            var destroying = create();
            (destroying as IDestroying)?.AddDestroying(5);
            Assert.True(whenDestroying == destroying.ReadyToCollect(), kind);

            var destroyed = create();
            ((IDestroyedEntity)destroyed).isDestroyed = true;
            Assert.True(whenDestroyed == destroyed.ReadyToCollect(), kind);
        }

        static void Amethyst(FrontItemsEntity item, int width)
        {
            item.isAmethyst = true;
            item.AddSize(new IntVector2(width, 1));
        }
    }

    [Fact]
    public void Hits_wear_down_covers_only()
    {
        (string Kind, Action<FrontItemsEntity> Make, bool IsWornDown)[] cases =
        [
            ("chain", item => item.isChain = true, true),
            ("spirit frame", item => item.isSpiritFrame = true, true),
            ("box", item => item.isBox = true, true),
            ("coffer", item => item.AddCoffer(3), true),
            ("amber", item => item.isAmber = true, true),
            ("darkness", item => item.isDarkness = true, true),
            ("lantern", item => item.AddLantern(ElementColor.Air, 1), false),
            ("gate", item => item.isGateMainPart = true, false),
            ("amethyst", item => item.isAmethyst = true, false),
            ("spirit", item => item.isMrSpirit = true, false),
        ];
        foreach (var (kind, make, isWornDown) in cases)
            Assert.True(isWornDown == Front(make).IsDestroyableByHit, kind);
    }

    private ItemsEntity Item(Action<ItemsEntity> make)
    {
        var item = _contexts.items.CreateEntity();
        make(item);
        return item;
    }

    private FrontItemsEntity Front(Action<FrontItemsEntity> make)
    {
        var item = _contexts.frontItems.CreateEntity();
        make(item);
        return item;
    }

    private StateEntity CreateTarget(Target type, ElementColor? color)
    {
        var target = _contexts.state.CreateEntity();
        target.AddTarget(0, type, 0, 1);
        if (color is { } value)
            target.AddColor(value);
        return target;
    }
}
