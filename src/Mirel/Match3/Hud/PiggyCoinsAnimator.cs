using Match3.Windows;

namespace Match3.Hud;

/// <summary>All is collected: a comet wipes the word for it away, and the coins of the level fall out of it into the piggy bank.</summary>
public sealed class PiggyCoinsAnimator : Component
{
    private const float PopTime = 0.3f;
    private const float ReadingTime = 1.5f;

    /// <summary>How much of the word is left when the first coin falls.</summary>
    private const float FirstCoinAt = 0.65f;

    [Authored] private AlphaGroup _panel;
    [Authored] private Text _coinsCount;

    /// <summary>Its right side moves to the left.</summary>
    [Authored] private Area _goalsCompleteMask;

    [Authored] private ParticlesComponent _cometEffect;
    [Authored] private int _coinsToFlyCount = 10;

    /// <summary>In seconds.</summary>
    [Authored] private float _coinsAnimationTime = 1;

    private int _totalAmount;
    private int _sentAmount;
    private Routine? _course;

    /// <summary>Shows what the player has been credited for elsewhere. After a window it goes on.</summary>
    public void Collect(int amount, Action whenDone)
    {
        Hide();
        (_totalAmount, _sentAmount) = (amount, 0);
        _coinsCount.Value = PriceText.Of(amount);
        _cometEffect.ToggleEmission(false);
        Owner.Active = true;
        AnimateTextMask(1);
        PopIn.Show(_panel, 0);
        _course = Game.Current.Routines.Start(Play(whenDone));
    }

    public void Hide()
    {
        _course?.Stop();
        Tween.Cancel(Owner);
        Owner.Active = false;
    }

    protected override void OnDestroyed() => _course?.Stop();

    private IEnumerator<Wait> Play(Action whenDone)
    {
        yield return Tween.Value(this, 0, 1, PopTime, part => PopIn.Show(_panel, part));
        yield return Wait.Seconds(ReadingTime - PopTime);
        _cometEffect.ToggleEmission(true);
        yield return Tween.Value(this, 1, 0, _coinsAnimationTime, AnimateTextMask).Ease(Ease.InSine);
        _cometEffect.ToggleEmission(false);
        whenDone();
        yield return Tween.Value(this, 1, 0, PopTime, part => PopIn.Show(_panel, part));
        Owner.Active = false;
    }

    /// <param name="left">Of the word, from 1 to 0.</param>
    private void AnimateTextMask(float left)
    {
        _goalsCompleteMask.Anchors = new Anchors(Vector2.Zero, new Vector2(left, 1));
        _cometEffect.Owner.Area!.Anchors = Anchors.At(left, 0.5f);
        int portions = (int)((FirstCoinAt - left) / FirstCoinAt * _coinsToFlyCount);
        int due = left <= 0 ? _totalAmount : Math.Max(0, portions) * _totalAmount / _coinsToFlyCount;
        if (due <= _sentAmount)
            return;
        UIPiggyBankPanelController.Instance.AddCoins(due - _sentAmount, _cometEffect.Owner.Position.AsVector2(), showPig: true);
        _sentAmount = due;
    }
}
