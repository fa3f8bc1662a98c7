using System.Globalization;

namespace UI;

/// <summary>Says "x5" beside a reward. A single one speaks for itself.</summary>
public sealed class AdsRewardItem : Component
{
    [Authored] private SceneObject _amountGO;
    [Authored] private Text _amountText;

    public void SetAmount(int amount)
    {
        _amountGO.Active = amount > 1;
        _amountText.Value = string.Create(CultureInfo.InvariantCulture, $"x{amount}");
    }
}
