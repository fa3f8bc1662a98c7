using System.Globalization;
using UI;

namespace Match3.Hud;

/// <summary>The moves that are left. New ones are counted one by one, and the last few make it red.</summary>
public sealed class M3GameMovesCounter : Component
{
    private const int FewMoves = 4;

    [Authored] private Text _counterText;
    [Authored] private Image _movesImage;
    [Authored] private Sprite _movesNormSprite;
    [Authored] private Sprite _movesLowSprite;
    [Authored] private Color _outlineNormColor = Color.Black;
    [Authored] private Color _outlineLowColor = Color.Black;
    [Authored] private UIScaleBounce _pop;

    /// <summary>In seconds, for each new move.</summary>
    [Authored] private float _incrementAnimationDelay = 0.13f;

    private int _shownAmount;
    private int _actualAmount;
    private bool _isCounting;

    public void Show(int amount)
    {
        _actualAmount = amount;
        if (!_isCounting)
            ShowCount(amount);
    }

    public void ChangeTo(int amount)
    {
        if (amount < 0)
            Log.Error("Try to set m3 move count to", amount);
        _actualAmount = Math.Max(0, amount);
        if (_isCounting)
            return;
        if (_actualAmount > _shownAmount && UIBorder.IsGameStarted && Owner.ActiveInTree)
            StartRoutine(CountUp());
        else
            ShowCount(_actualAmount);
    }

    protected override void OnDisabled()
    {
        if (!_isCounting)
            return;
        _isCounting = false;
        ShowCount(_actualAmount);
    }

    private IEnumerator<Wait> CountUp()
    {
        _isCounting = true;
        while (_shownAmount < _actualAmount)
        {
            ShowCount(_shownAmount + 1);
            AudioManager.PlaySound(M3SoundEnum.AddMoves);
            _pop.Impulse();
            yield return Wait.Seconds(_incrementAnimationDelay);
        }
        _isCounting = false;
        ShowCount(_actualAmount);
    }

    private void ShowCount(int amount)
    {
        _shownAmount = amount;
        bool isLow = amount <= FewMoves && !Contexts.sharedInstance.state.hasBonusTime;
        _counterText.Value = amount.ToString(CultureInfo.InvariantCulture);
        _counterText.OutlineColor = isLow ? _outlineLowColor : _outlineNormColor;
        _movesImage.Sprite = isLow ? _movesLowSprite : _movesNormSprite;
    }
}
