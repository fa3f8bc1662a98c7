using Events;
using Kernova.UI;
using Mirel.Persistence;
using Mirel.Travel;

namespace Common;

/// <summary>
/// Nothing is saved while a scene is told: whatever else the player achieved or paid meanwhile would be lost with the game. So no level runs
/// then, nothing is bought, and the only windows that wait for the player are those of the scene.
/// </summary>
public sealed class SceneWatch
{
    /// <summary>By these a scene speaks, or the game tells of a failure.</summary>
    private static readonly string[] Own = ["Quests.", "Message.", "Choice.", "Tutorial.", "Info.EnergyGameLoopInfo", "Error."];

    private string _window = "";
    private bool _isTold;
    private float _bought;

    /// <summary>Once the game has been started.</summary>
    public SceneWatch() => SignalsContext.GetEventSignalByEvent(nameof(EventEnum.WindowOpen)).AddListener((_, window, _, _) => _window = window ?? "");

    private static float Bought => SaveFacade.Inventory.GetItemsByMask("").Sum(static item => item.Value.BuyValue);

    /// <summary>Wants to be asked in every frame.</summary>
    /// <returns>What has gone wrong; null as a rule.</returns>
    public string? Look()
    {
        bool hasBegun = !_isTold;
        _isTold = ObjectScene.IsTellingStory;
        if (!_isTold)
            return null;
        float bought = _bought;
        _bought = Bought;
        return ObjectScene.CurrentM3Level is { } level ? $"level {level.Name} runs while a scene is told"
            : !hasBegun && _bought > bought ? "something was bought while a scene was told"
            : !Array.Exists(Own, _window.StartsWith) && InterfaceController.Instance.IsTopActiveWindow(_window) ? $"{_window} waits for the player while a scene is told"
            : null;
    }
}
