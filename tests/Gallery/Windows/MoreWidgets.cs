/*
 * Gives the widgets of this page the behaviour that needs code. OnStart connects their events to
 * labels, to the follower and to _height, then starts ChangeAgain, which endlessly switches
 * between two arrangements and sends the guest away in between. OnFrame carries the smoothed
 * height over to the row of pictures. Thing wraps an image so that a layout container can place
 * it.
 */
using System.Numerics;
using Kernova.UI;
using Kernova.Utils.Math;
using ui.layout;
using UI.Custom;

namespace Gallery;

/// <summary>The third page of the widgets: what its templates can't do alone.</summary>
internal sealed class MoreWidgets : Component
{
    /// <summary>Letter of the line above which the star stands.</summary>
    private const int Letter = 4;

    /// <summary>
    /// Real seconds an arrangement stands before the guest goes; the 0.3 seconds of absence come on
    /// top.
    /// </summary>
    private const float Turn = 3;

    private static readonly string[] Icons = ["icons/star", "icons/key", "icons/gift"];

    /// <summary>
    /// The slider sets only Target, and Update in OnFrame brings Current after it. Until the slider
    /// is moved, the height goes from 40 to 64.
    /// </summary>
    private readonly FloatSmooth _height = new(current: 40, target: 64, timeout: 0.2f, epsilon: 0.01f);
    private int _releases;

    protected override void OnStart()
    {
        var word = Part<EnhancedText>("Word");
        // Placed anew whenever the text is generated, since the letter may then stand elsewhere.
        word.OnTextGenerated += () => Owner.Find("Follower")!.LocalPosition = word.CharPosition(Letter) + new Vector3(0, 20, 0);
        Part<ScrollRectEx>("Strip").OnDragReleased = () => Part<Text>("Released").Value = $"Let go: {++_releases}";
        Part<Slider>("Height").Changed.Add(height => _height.Target = height);
        var pictures = Owner.Find("Pictures")!;
        // Sits on the object that OnFrame resizes, so the label reports the smoothed height on its
        // way, not the slider's value.
        var sized = pictures.Add<ElementWithRectTransform>();
        sized.OnSizeChanged = () => Part<Text>("Measured").Value = $"The row is {sized.Size.X:0} × {sized.Size.Y:0}";
        Part<ButtonWithText>("Wave").InitWith(() => Guest.ActivateTrigger("wave", immediately: true), "Clap");
        StartRoutine(ChangeAgain());
    }

    protected override void OnFrame()
    {
        _height.Update(Time.RealDelta);
        var pictures = Owner.Find("Pictures")!.Area!;
        pictures.Size = pictures.Size with { Y = _height.Current };
    }

    private AnimatorWithCachedStateComponent Guest => Part<AnimatorWithCachedStateComponent>("Waving");

    /// <summary>The cards change places, the icons stand in a row or a column, and the guest leaves for a moment and goes on as before.</summary>
    private IEnumerator<Wait> ChangeAgain()
    {
        var under = Owner.Find("Under")!;
        var shelf = new Container(new RowLayout(4, 4, 4, HAlign.CENTER, VAlign.MIDDLE), userWidth: 100, userHeight: 100);
        // Count is read before Add runs, so the things go in at 0, 1 and 2, each at the end.
        foreach (string icon in Icons)
            shelf.Add(new Thing(icon, Owner.Find("Shelves")!), shelf.Count);
        var front = under.Add<CanvasComponent>();
        for (int turn = 0; ; turn++)
        {
            // Even turns, the first included, have a row, the canvas off and the fountain at full
            // speed; odd turns have a column, the canvas on and speed 0.4.
            bool isOdd = turn % 2 == 1;
            front.Enabled = isOdd;
            shelf.layout = isOdd ? new ColumnLayout(4, 4, 4, HAlign.CENTER, VAlign.MIDDLE) : new RowLayout(4, 4, 4, HAlign.CENTER, VAlign.MIDDLE);
            Part<ParticlesComponent>("Fountain").SetSimulationSpeed(isOdd ? 0.4f : 1);
            Owner.Find("Drops")!.Active = true;
            yield return Wait.RealSeconds(Turn);
            (Owner.Find("Drops")!.Active, Guest.Owner.Active) = (false, false);
            yield return Wait.RealSeconds(0.3f);
            // The guest is looked up by name again while inactive, so Find has to reach inactive
            // objects too.
            Guest.Owner.Active = true;
        }
    }

    private T Part<T>(string name) where T : Component => Owner.Find(name)!.Get<T>()!;

    /// <summary>A picture that a container places, counted from the lower left.</summary>
    private sealed class Thing : ILayoutObject
    {
        private readonly Area _area;

        public Thing(string sprite, SceneObject parent)
        {
            var image = new SceneObject(sprite, parent).Add<Image>();
            (image.Sprite, image.KeepsAspect) = (Assets.Get<Sprite>(sprite), true);
            // Anchor and pivot both lie at the lower left, so posX and posY measure from the
            // parent's corner to the picture's own corner, with no half width to add.
            _area = image.Owner.Area!;
            (_area.Anchors, _area.Pivot, _area.Size) = (Anchors.At(0, 0), Vector2.Zero, new Vector2(28));
        }

        public SceneObject transform => _area.Owner;

        public float posX
        {
            get => _area.AnchoredPosition.X;
            // Writes the whole position back with only X replaced, so the two coordinates can be
            // set in either order.
            set => _area.AnchoredPosition = _area.AnchoredPosition with { X = value };
        }

        public float posY
        {
            get => _area.AnchoredPosition.Y;
            set => _area.AnchoredPosition = _area.AnchoredPosition with { Y = value };
        }

        public float width => _area.Size.X;

        public float height => _area.Size.Y;
    }
}
