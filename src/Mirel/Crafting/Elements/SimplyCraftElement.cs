namespace Mirel.Crafting;

/// <summary>An ingredient: its picture, and how many of it the player has and needs.</summary>
public sealed class SimplyCraftElement : RootObject
{
    private const string ANIM_INGREDIENT_LEAK = "leak";

    [Authored] private Image _iconHolder;
    [Authored] private Text _counterEnoughText;
    [Authored] private Text _counterNotEnoughText;
    [Authored] private StateAnimator? _animator;

    /// <summary>Asks where to find what is missing.</summary>
    [Authored] private Button _askButton;

    private string _item = "";

    /// <summary>Something of it is missing, and the player asks.</summary>
    public event Action<string>? Asked;

    public bool IsEnough { get; private set; }

    public void SetupIngredient(TokenStateItemNeeded needed)
    {
        _item = needed.Item ?? "";
        LoadIcon(needed.Item);
        int have = PortfolioManager.Instance.ItemsCount(needed.Item);
        IsEnough = have >= needed.Value;
        _counterEnoughText.Value = _counterNotEnoughText.Value = $"{have}/{needed.Value}";
        _askButton.Interactable = !IsEnough;
        (_counterEnoughText.Owner.Active, _counterNotEnoughText.Owner.Active) = (IsEnough, !IsEnough);
    }

    public void TryAnimateNotEnough()
    {
        if (!IsEnough)
            _animator.Alive()?.SetTrigger(ANIM_INGREDIENT_LEAK);
    }

    /// <summary>Bound to its picture.</summary>
    public void Ask() => Asked?.Invoke(_item);

    private void LoadIcon(string? item)
    {
        if (JConfigResource.Find(item)?.Lib?.Icon is { } icon)
            ImageLoader.Instance.SetSpriteToImage(_iconHolder, icon);
        else
            Log.Error(this, "Craft ingredient not found:", item);
    }
}
