namespace Mirel.Crafting;

/// <summary>
/// A recipe as a card. Its thing can be dragged to the right, onto the cauldron; any other drag scrolls the list. A tap brings
/// the card to the middle, and there shows the way to the cauldron.
/// </summary>
public sealed class LocationCraftItem : ListCell, IDragPrepare, IDragStart, IDrag, IDragEnd, ITouchClick
{
    private const float CoverflowUnit = 110;
    private const float CenterX = 24;
    private const float IconScale = 0.9f;

    /// <summary>In pixels.</summary>
    private const float DragThreshold = 20;

    /// <summary>Distance from the middle, in cards, from which on a card fades, and where nothing is left of it.</summary>
    private const float FadeStart = 2;
    private const float FadeEnd = 2.6f;

    private const float ShowTime = 0.5f;

    /// <summary>Black would turn the gold of a card green.</summary>
    private static readonly Color WarmShade = Color.Parse("#3a1020");

    [Authored] private Image _recipeIcon;
    [Authored] private Image _lockImage;
    [Authored] private Text _titleLabel;
    [Authored] private Text _descriptionLabel;
    [Authored] private Image _backgroundImage;
    [Authored] private Image _faderImage;
    [Authored] private Sprite? _commonBackSprite;
    [Authored] private Sprite? _questBackSprite;
    [Authored] private List<RecipeIcon> _recipeIcons = [];

    /// <summary>All of the card but its place in the list.</summary>
    [Authored] private CanvasGroup _visual;

    private SectionLocationCraft _craftSection = null!;
    private ListView _itemsScroller = null!;
    private LocationCraftScrollerCoverflowParams _coverflowParams = new();
    private JConfigRecipe _recipe = null!;
    private RecipeIcon? _ownIcon;
    private int _index;
    private bool _isDragStarted;
    private bool _isDragActive;

    private bool IsCentered => _index == _craftSection.CurrentItemIndex;

    private bool LooksLocked => !_recipe.IsAvailable || !_recipe.IsUnlocked || _craftSection.IsUnlockAnimatingAt(_index);

    public void Setup(SectionLocationCraft section, ListView scroller, JConfigRecipe recipe, int index, LocationCraftScrollerCoverflowParams coverflowParams)
    {
        (_craftSection, _itemsScroller, _recipe, _index, _coverflowParams) = (section, scroller, recipe, index, coverflowParams);
        PutBack();
        SetRecipeView();
    }

    public void OnDragPrepare(TouchEvent touch) => _itemsScroller.OnDragPrepare(touch);

    public void OnDragStart(TouchEvent touch)
    {
        _isDragStarted = IsCentered && !_craftSection.IsInputBlocked && _recipe.IsUnlocked;
        Tween.Cancel(_recipeIcon.Owner);
        _itemsScroller.OnDragStart(touch);
    }

    public void OnDrag(TouchEvent touch)
    {
        var way = touch.Position - touch.PressPosition;
        if (_isDragStarted && way.LengthSquared() > DragThreshold * DragThreshold)
        {
            _isDragStarted = false;
            _isDragActive = way.X > MathF.Abs(way.Y);
            // The list keeps still while the thing is in the player's hand.
            if (_isDragActive)
                _itemsScroller.OnDragEnd(touch);
            _craftSection.HighlightCauldron(_isDragActive);
        }
        if (!_isDragActive)
            _itemsScroller.OnDrag(touch);
        else if (Canvas.Around(Owner)?.TouchCamera is { } camera)
            _recipeIcon.Owner.Position = camera.ScreenToWorld(touch.Position) with { Z = 0 };
    }

    public void OnDragEnd(TouchEvent touch)
    {
        bool isDropped = _isDragActive && Canvas.Around(Owner)?.Raycaster is ExtendedGraphicRaycaster raycaster
            && InterfaceController.GetRaycastedUI<LocationCraftDropHandler>(raycaster, touch).Any();
        if (!_isDragActive)
            _itemsScroller.OnDragEnd(touch);
        PutBack();
        _craftSection.HighlightCauldron(false);
        if (isDropped)
            _craftSection.AcceptRecipeCraft(_recipe);
    }

    public void OnTouchClick(TouchEvent touch)
    {
        if (_craftSection.IsInputBlocked)
            return;
        if (!IsCentered)
            _itemsScroller.JumpTo(_index, smoothly: true);
        else if (_recipe.IsUnlocked)
            ShowWay();
    }

    /// <summary>Looks locked, or no longer.</summary>
    public void RefreshCellView()
    {
        bool isLocked = LooksLocked;
        _lockImage.Owner.Active = isLocked;
        _recipeIcon.Color = isLocked ? Color.Black : Color.White;
        if (_ownIcon is { } icon)
            ImageLoader.SetSprite(_recipeIcon, isLocked ? icon.Locked : icon.Unlocked);
    }

    protected override void OnPlaced(float fromMiddle)
    {
        float k = MathF.Abs(fromMiddle) / CoverflowUnit;
        _visual.Owner.Active = k <= FadeEnd;
        if (k > FadeEnd)
            return;
        var shape = _coverflowParams;
        float y = MathF.Sign(fromMiddle) * (shape.YShiftQuadK * k * k + shape.YShiftK * k);
        _visual.Owner.Area!.AnchoredPosition = new Vector2(shape.XShiftQuadK * k * k + shape.XShiftK * k + CenterX, y);
        _visual.Owner.LocalScale = new Vector3(1 - (shape.ScaleQuadK * k * k + shape.ScaleK * k));
        _visual.Alpha = k <= FadeStart ? 1 : 1 - (k - FadeStart) / (FadeEnd - FadeStart);
        _faderImage.Color = WarmShade.WithAlpha(0.32f * MathF.Min(k, FadeStart));
    }

    protected override void OnDisabled() => (_isDragStarted, _isDragActive) = (false, false);

    private void SetRecipeView()
    {
        (_titleLabel.Value, _descriptionLabel.Value, _ownIcon) = ("", "", null);
        if (JConfigResource.Find(_recipe.Result) is not { } resource)
        {
            Log.Error(this, $"No data for recipe '{_recipe.Result}'!");
            return;
        }
        _ownIcon = _recipeIcons.Find(entry => entry.Recipe == resource.Lib?.Icon?.Id);
        RefreshCellView();
        if (resource.Lib?.Icon is { } icon)
        {
            ImageLoader.Instance.SetSpriteToImage(_recipeIcon, icon, (_, _) =>
            {
                if (!this.IsAlive())
                    return;
                _recipeIcon.Owner.LocalScale = new Vector3(IconScale);
                RefreshCellView();
            });
        }
        string title = Localization.String(resource.Title);
        _titleLabel.Value = _recipe.Value > 1 ? $"{title} (x{_recipe.Value})" : title;
        _descriptionLabel.Value = _recipe.GetLockingM3Level() is { } level ? RecipeTexts.GetLock(level) : Localization.String(resource.Description);
        _backgroundImage.Sprite = _recipe.IsQuestRecipe() ? _questBackSprite : _commonBackSprite;
    }

    private void PutBack()
    {
        (_isDragStarted, _isDragActive) = (false, false);
        Tween.Cancel(_recipeIcon.Owner);
        _recipeIcon.Owner.LocalPosition = Vector3.Zero;
    }

    /// <summary>The thing goes to the cauldron and back, as the player can drag it.</summary>
    private void ShowWay()
    {
        if (_craftSection.CauldronPlace is not { } place)
            return;
        var icon = _recipeIcon.Owner;
        PutBack();
        _craftSection.HighlightCauldron(true);
        Tween.MoveInWorld(icon, place with { Z = icon.Position.Z }, ShowTime).Ease(Ease.InOutSine).InRealTime().Then(() =>
        {
            _craftSection.HighlightCauldron(false);
            Tween.Move(icon, Vector3.Zero, ShowTime).Ease(Ease.InOutSine).InRealTime();
        });
    }
}
