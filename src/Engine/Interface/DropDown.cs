/*
 * Choosing one option runs through three parts that hold on to each other. Open fills the column
 * with a copy of the item for each option, then a sheet across the root canvas takes the list in
 * and lays it out. A click on an item, a click on the sheet, the loss of the selection and the
 * disabling of the control all end in DropDown.Close. That clears the reference to the sheet, lets
 * the sheet put the list back where it was, and destroys the copies.
 */
namespace Engine;

/// <summary>One of several options, chosen from a list that opens over everything else.</summary>
public class DropDown : Control, ITouchClick
{
    [AlwaysAlive]
    private DropDownSheet? _sheet;

    [Authored]
    public List<string> Options
    {
        get;
        set
        {
            // Value is not clamped again here, so after a shorter list it can point past the end,
            // and Chosen then gives an empty text. Adding to the list in place does not come
            // through here and leaves the label as it was.
            field = value;
            ShowValue();
        }
    } = [];

    /// <summary>Number of the chosen option.</summary>
    [Authored]
    public int Value
    {
        get;
        set
        {
            // With three options 7 becomes 2 and −1 becomes 0; without options everything becomes
            // 0, so Options has to be filled before Value.
            value = Math.Clamp(value, 0, Math.Max(Options.Count - 1, 0));
            if (field == value)
                return;
            field = value;
            ShowValue();
            Changed.Invoke(value);
        }
    }

    public string Chosen => Value < Options.Count ? Options[Value] : "";

    /// <summary>Shows the chosen option.</summary>
    [Authored]
    public Text Label { get; set; }

    /// <summary>Inactive; it comes out when the list opens, placed against this object.</summary>
    [Authored]
    public Area List { get; set; }

    /// <summary>Inactive, inside the list, in a <see cref="Column"/>; one copy is made for each option.</summary>
    [Authored]
    public DropDownItem Item { get; set; }

    [Authored]
    public Listeners<int> Changed { get; } = new();

    public bool IsOpen => _sheet.IsAlive();

    public void OnTouchClick(TouchEvent touch)
    {
        if (IsInteractable)
            Open();
    }

    public void Open()
    {
        if (IsOpen || Canvas.Around(Owner) is not { } canvas)
            return;
        var column = Item.Owner.Parent!;
        // The copies are made before the sheet opens, because the sheet measures the list as it
        // takes it in.
        for (int i = 0; i < Options.Count; i++)
            Item.Copy(column).Show(this, i);
        _sheet = DropDownSheet.Open(this, canvas.Root);
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        var sheet = _sheet!;
        // Cleared before the sheet closes: giving up the selection can lead back here through
        // OnDeselected, and that second call must find the list closed.
        _sheet = null;
        sheet.Close();
        foreach (var child in Item.Owner.Parent!.Children)
        {
            // The item the copies are made from stays, and so do children that are not items.
            if (child != Item.Owner && child.Get<DropDownItem>() is not null)
                child.Destroy();
        }
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    private void ShowValue()
    {
        Label.Alive()?.Value = Chosen;
    }
}

/// <summary>One line of an open <see cref="DropDown"/>.</summary>
public sealed class DropDownItem : Component, ITouchClick
{
    private int _number;
    [AlwaysAlive]
    private DropDown? _list;

    [Authored]
    public Text Label { get; set; }

    /// <summary>There on the option that is chosen.</summary>
    [Authored]
    public SceneObject? Mark { get; set; }

    public void OnTouchClick(TouchEvent touch)
    {
        if (_list.Alive() is not { } list)
            return;
        // Closed first, so that listeners of Changed find the list already put away. Choosing the
        // same option again closes it without calling them.
        list.Close();
        list.Value = _number;
    }

    internal void Show(DropDown list, int number)
    {
        (_list, _number) = (list, number);
        Label.Value = list.Options[number];
        Mark.Alive()?.Active = number == list.Value;
        Owner.Active = true;
    }
}

/// <summary>Lies over the whole canvas while a list is open and closes it when touched elsewhere.</summary>
internal sealed class DropDownSheet : Component, ITouchClick, ISelectable
{
    private const int OverAll = 30000;

    private DropDown _owner = null!;
    /// <summary>
    /// How the list was placed before the sheet took it; Close gives it back.
    /// </summary>
    private (Anchors Anchors, Vector2 Position, Vector2 Size) _home;

    public static DropDownSheet Open(DropDown owner, Canvas canvas)
    {
        var sheet = new SceneObject("DropDownSheet", canvas.Owner) { Layer = owner.Owner.Layer };
        sheet.Add<Area>().Anchors = Anchors.Stretch;
        var own = sheet.Add<Canvas>();
        (own.HasOwnOrder, own.Order, own.SortingLayer) = (true, OverAll, canvas.SortingLayer);
        sheet.Add<Image>().Color = Color.Clear;
        var opened = sheet.Add<DropDownSheet>();
        opened._owner = owner;
        opened.TakeIn(owner.List);
        // Selected last, when the owner is known; from then on selecting something else closes the
        // list through OnDeselected.
        Game.Current.Touches.Select(sheet);
        return opened;
    }

    public void Close()
    {
        var list = _owner.List;
        if (list.IsAlive())
        {
            // A scaling still under way would otherwise go on changing the scale that is reset
            // below.
            Tween.Cancel(list.Owner);
            list.Owner.Active = false;
            list.Owner.LocalScale = Vector3.One;
            list.Owner.SetParent(_owner.Owner);
            (list.Anchors, list.SizeDelta) = (_home.Anchors, _home.Size);
            list.AnchoredPosition = _home.Position;
        }
        Owner.Destroy();
        // When the close came from OnDeselected, something else may be selected by now and must
        // stay so.
        if (Game.Current.Touches.Selected == Owner)
            Game.Current.Touches.Select(null);
    }

    public void OnTouchClick(TouchEvent touch) => _owner.Close();

    public void OnSelected() { }

    public void OnDeselected() => _owner.Close();

    private void TakeIn(Area list)
    {
        _home = (list.Anchors, list.AnchoredPosition, list.SizeDelta);
        list.Owner.Active = true;
        // Laid out at once rather than in the next frame, since the size is read on the next line.
        // Size and place are kept across the change of parent and anchors, which would alter both.
        list.LayOut();
        var (size, place) = (list.Size, list.Owner.Position);
        list.Owner.SetParent(Owner);
        list.Anchors = Anchors.Center;
        list.SizeDelta = size;
        list.Owner.Position = place;
        // Without room below, the list opens upwards.
        var screen = Owner.Area!.WorldRect;
        // With the list's lower edge at −50 and the button's top at 120 it moves up by 170, so
        // that it stands on the button.
        var button = _owner.Owner.Area!.WorldRect;
        if (list.WorldRect.Y < screen.Y)
            list.Owner.Position += new Vector3(0, button.Top - list.WorldRect.Y, 0);
        // Squashed only after the check for room, which needs the full height.
        list.Owner.LocalScale = new Vector3(1, 0.7f, 1);
        Tween.Scale(list.Owner, 1, 0.18f).Ease(Ease.OutBack).InRealTime();
    }
}
