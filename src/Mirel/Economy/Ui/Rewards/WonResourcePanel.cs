using UI.Drop;

namespace UI;

/// <summary>What was won in a level. It counts down while everything flies to its counter.</summary>
public interface IWonResourcePanel
{
    void Initialize(int amount);

    void SetPanelVisibleAnimated(bool isVisible);

    /// <summary>Ends when everything has landed.</summary>
    IEnumerator<Wait> SubtractResource();
}

public sealed class WonResourcePanel : Component, IWonResourcePanel
{
    private const float TickTime = 0.01f;

    [Authored] private Type? _type;

    /// <summary>In so many steps it counts down.</summary>
    [Authored] private int _ticksAmount = 10;

    /// <summary>Shows what flies, and lies where the flight begins.</summary>
    [Authored] private Image _resourceIcon;

    [Authored] private SceneObject? _trail;
    [Authored] private Text? _resourceAmountText;
    [Authored] private StateAnimator? _panelAnimator;

    private int _resourceAmount;

    public enum Type
    {
        Coins = 0,
        Energy = 1,
    }

    public void Initialize(int amount)
    {
        SetActive(false);
        _resourceAmount = amount;
        ShowAmount(amount);
    }

    public void SetPanelVisibleAnimated(bool isVisible)
    {
        if (!isVisible)
            return;
        SetActive(true);
        _panelAnimator.Alive()?.SetTrigger("Show");
    }

    public IEnumerator<Wait> SubtractResource()
    {
        bool hasLanded = false;
        Game.Current.Routines.Start(CountDown());
        Fly(() => hasLanded = true);
        while (!hasLanded)
            yield return Wait.EndOfFrame;
    }

    public void SetActive(bool active) => Owner.Active = active;

    public void SetCoinsTextAvailability(bool isVisible)
    {
        _resourceAmountText.Alive()?.Owner.Active = isVisible;
    }

    private void Fly(Action onLanded)
    {
        switch (_type)
        {
            case Type.Coins:
                DropHelper.DropFlyingReals(
                    _resourceIcon.Owner, DropHelper.GetRealsStartAmount(true, _resourceAmount), _resourceAmount, onLanded, _trail.Alive());
                break;
            case Type.Energy:
                DropHelper.DropEnergy(_resourceIcon.Owner, _resourceIcon.Sprite, _resourceAmount, onLanded, _trail.Alive());
                break;
            default:
                Log.Error(this, "Type for WonResourcePanel is not selected");
                onLanded();
                break;
        }
    }

    private IEnumerator<Wait> CountDown()
    {
        float initial = _resourceAmount;
        for (int i = 0; i <= _ticksAmount && !IsDestroyed; i++)
        {
            ShowAmount((int)MathF.Max(0, initial - initial / _ticksAmount * i));
            yield return Wait.RealSeconds(TickTime);
        }
        if (!IsDestroyed)
            SetActive(false);
    }

    private void ShowAmount(int amount)
    {
        _resourceAmountText.Alive()?.Value = PriceText.Of(amount);
    }
}
