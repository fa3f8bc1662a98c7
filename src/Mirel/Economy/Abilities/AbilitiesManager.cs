namespace Mirel.Economy;

/// <summary>The abilities that run now. When each ends is in the save, so they also run while the game does not.</summary>
public sealed class AbilitiesManager : Singleton<AbilitiesManager>
{
    private readonly Dictionary<Abilities, Timer> _timers = [];

    /// <summary>An ability has begun, got longer or ended.</summary>
    public event Action? StateUpdate;

    /// <summary>Levels cost no lives.</summary>
    public bool IsEndlessLives { get; private set; }

    private static EventSignal EndlessLivesReceived => SignalsContext.GetEventSignalByEvent(
        EventChecker.GetExtendedEventName(nameof(EventEnum.HasResource), PortfolioManager.RESOURCES_ENDLESS_LIVES));

    /// <summary>Once the save is loaded.</summary>
    public void Init()
    {
        TearDown();
        EndlessLivesReceived.AddListener(StartAbilityOnItemReceived);
        foreach (var ability in SaveFacade.Abilities.TemporaryAbilities.Keys.ToList())
        {
            if (SaveFacade.Abilities.HasAbility(ability))
                ActivateAbility(ability);
            else
                FinishAbility(ability);
        }
        UseReceivedItems();
    }

    /// <summary>It no longer hears of new items, and nothing ends any more.</summary>
    public void TearDown()
    {
        EndlessLivesReceived.RemoveListener(StartAbilityOnItemReceived);
        foreach (var timer in _timers.Values)
            timer.Terminate();
        _timers.Clear();
        IsEndlessLives = false;
    }

    /// <param name="duration">In seconds.</param>
    public void StartNewAbilityOrProlongExisting(Abilities ability, int duration)
    {
        SaveFacade.Abilities.Prolong(ability, duration);
        ActivateAbility(ability);
    }

    /// <returns>In seconds; -1 when it does not run.</returns>
    public int TimeLeft(Abilities ability) => _timers.TryGetValue(ability, out var timer) ? timer.TimeLeft : -1;

    private static void StartAbilityOnItemReceived(string evt, string? item, string? location, int value) => Instance.UseReceivedItems();

    /// <summary>The event tells a total, and may come late and more than once: what counts is what is there now.</summary>
    private void UseReceivedItems()
    {
        int seconds = SaveFacade.Inventory.CountItem(PortfolioManager.RESOURCES_ENDLESS_LIVES);
        if (seconds < 1)
            return;
        SaveFacade.Instance.KeepTogether(() =>
        {
            PortfolioManager.Instance.RemoveItemFromInventory(PortfolioManager.RESOURCES_ENDLESS_LIVES, seconds);
            StartNewAbilityOrProlongExisting(Abilities.endless_lives, seconds);
        });
    }

    private void ActivateAbility(Abilities ability)
    {
        if (!_timers.TryGetValue(ability, out var timer))
            _timers[ability] = timer = new Timer(() => FinishAbility(ability));
        timer.SetFireDate(SaveFacade.Abilities.TemporaryAbilities[ability]);
        if (ability == Abilities.endless_lives)
        {
            IsEndlessLives = true;
            NotificationManager.RemoveM3LivesRestored();
        }
        Tell(EventEnum.AbilityActivated, ability);
    }

    private void FinishAbility(Abilities ability)
    {
        _timers.Remove(ability);
        SaveFacade.Abilities.Remove(ability);
        if (ability == Abilities.endless_lives)
            IsEndlessLives = false;
        Tell(EventEnum.AbilityDeactivated, ability);
    }

    private void Tell(EventEnum evt, Abilities ability)
    {
        EngineLog.Guard((evt, ability), static what => SignalsContext.Dispatch(what.evt, what.ability.ToString()));
        StateUpdate?.Invoke();
    }
}
