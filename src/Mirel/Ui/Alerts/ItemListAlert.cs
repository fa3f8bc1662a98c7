using NewUISystem.Items;
using UI.Drop;
using UI.Setup;
using UI.Setup.Message;

namespace Kernova.UI;

/// <summary>Shows what the player gets. When it closes, everything flies to its counter.</summary>
public sealed class ItemListAlert : BaseAlert<AbstractItemList>
{
    private const int UsualItemsInRow = 4;

    /// <summary>So few things have room to be larger.</summary>
    private const int Few = 2;
    private const float ScaleOfFew = 1.35f;

    /// <summary>In seconds. The things pop up one after the other.</summary>
    private const float PopTime = 0.35f, PopsBegin = 0.15f, BetweenPops = 0.1f;

    [Authored] private Text? _descriptionPro;

    /// <summary>Looks on; hears "items_count".</summary>
    [Authored] private StateAnimator? _ilvieAnimator;

    /// <summary>The top one first.</summary>
    [Authored] private List<SceneObject> _itemRows = [];

    /// <summary>Five or six things stand in rows of three, unless the template asks for another number.</summary>
    [Authored] private int _itemsInRow = UsualItemsInRow;

    [Authored] private ItemRewardPrefabsCollection? _itemRewardPrefabsCollection;
    [Authored] private UIButtonHolder? _takeButtonHolder;
    [Authored] private List<BubbleParams> _bubbleParamses = [];
    [Authored] private Area? _backgroundRect;
    [Authored] private Area? _tailRect;
    [Authored] private LayoutGroup? _backHorizontalGroup;

    private readonly List<(TokenReward Reward, IRewardView View)> _items = [];
    private UIAbstractButton? _takeButton;
    private Action? _submit;
    private bool _isTaken;

    public override void InitWith(AbstractItemList? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        // Shown anew while it is open, it holds the things of both.
        _submit += setup.OnSubmit;
        _isTaken = false;
        ShowTexts(setup);
        if (_takeButtonHolder.Alive() is { } holder)
        {
            holder.SetActive(setup.OnSubmit is not null);
            if (setup.OnSubmit is not null && holder.GetOrInstantiate() is { } button)
            {
                button.InitWith(CloseWindowAnimated, setup.OkButtonTitle);
                _takeButton = button;
            }
        }
        CreateItems(setup.Items);
    }

    /// <summary>Only the request that starts the closing counts.</summary>
    public override void CloseWindowAnimated()
    {
        if (IsDestroyed || IsAnimating || IsClosing || _isTaken)
            return;
        _isTaken = true;
        foreach (var (reward, view) in _items)
        {
            Tween.Cancel(view.Owner);
            view.Owner.LocalScale = Vector3.One;
            DropHelper.DropReward(reward, view.Owner);
        }
        base.CloseWindowAnimated();
    }

    /// <summary>What follows the taking starts when the window is gone, so that it lies over nothing that still moves.</summary>
    public override void Close()
    {
        base.Close();
        var submit = _isTaken ? _submit : null;
        _submit = null;
        submit?.Invoke();
    }

    protected override void OnEnabled() => _ilvieAnimator.Alive()?.Set("items_count", _items.Count);

    protected override void CleanUpListeners() => _takeButton.Alive()?.ClearListeners();

    private void ShowTexts(AbstractItemList setup)
    {
        string description = setup.AlertTitle;
        if (TitleDecor.Alive() is { } title)
        {
            title.SetText(setup.AlertTitle);
            description = setup.Description;
        }
        if (setup is RewardItemList { M3Description: { Length: > 0 } score })
            description = Localization.String("match3.level.score") + score;
        if (_descriptionPro.Alive() is not { } label)
            return;
        label.Value = description;
        label.Owner.Active = description.Length > 0;
    }

    private void CreateItems(List<TokenReward> rewards)
    {
        for (int i = 0; i < rewards.Count; i++)
        {
            var view = _itemRewardPrefabsCollection?.GetPrefabForItem(rewards[i].Item ?? "")?.Copy(_itemRows[^1]).GetInChildren<IRewardView>(inactive: true);
            if (view is null)
            {
                Log.Error(this, "No view for", rewards[i]);
                continue;
            }
            view.SetImageAndCount(rewards[i], isNeedShowCount: true);
            _items.Add((rewards[i], view));
            view.Owner.LocalScale = Vector3.Zero;
            Tween.Scale(view.Owner, 1, PopTime).Ease(Ease.OutBack).After(PopsBegin + i * BetweenPops).InRealTime();
        }
        Arrange([.. _itemRows.SelectMany<SceneObject, SceneObject>(static row => [.. row.Children])]);
    }

    /// <summary>What has no row of its own stands in the last one.</summary>
    private void Arrange(SceneObject[] things)
    {
        int count = things.Length;
        int inRow = _itemsInRow == UsualItemsInRow && count is 5 or 6 ? 3 : _itemsInRow;
        for (int i = 0; i < count; i++)
            things[i].SetParent(_itemRows[Math.Min(i / inRow, _itemRows.Count - 1)]);
        for (int i = 0; i < _itemRows.Count; i++)
        {
            _itemRows[i].Active = i * inRow < count;
            _itemRows[i].LocalScale = count <= Few ? new(ScaleOfFew, ScaleOfFew, 1) : Vector3.One;
        }
        ShapeBubble(count);
    }

    private void ShapeBubble(int count)
    {
        if (_bubbleParamses.Find(shape => shape.ItemsCount == count) is not { } shape)
            return;
        if (_backgroundRect.Alive() is { } background)
            (background.Size, background.AnchoredPosition) = (new Vector2(shape.Width, shape.Height), shape.Position);
        _tailRect.Alive()?.AnchoredPosition = shape.TailPosition;
        _backHorizontalGroup.Alive()?.Padding = shape.Padding;
    }

    /// <summary>How the page looks that holds so many things.</summary>
    public sealed class BubbleParams
    {
        public int ItemsCount;
        public float Width;
        public float Height;
        public Vector2 Position;
        public Border Padding;
        public Vector2 TailPosition;
    }
}
