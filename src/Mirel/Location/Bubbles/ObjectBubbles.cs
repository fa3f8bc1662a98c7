using UI.Setup.Interaction;

namespace Mirel.Location;

/// <summary>The bubbles over the objects of a place, and what its people say.</summary>
public sealed class ObjectBubbles : IObjectBubbles
{
    private readonly Dictionary<LocationObject, ObjectBubbleProcessor> _processors = [];

    public LocationObject? TouchFocused => _processors.FirstOrDefault(static entry => entry.Value.IsTouchFocused).Key;

    public bool IsAnybodySpeaking => Talks.IsAnybodySpeaking || M3ResultReaction.Instance.IsWaiting;

    /// <summary>Where signs and countdowns stand, in the world.</summary>
    public IEnumerable<Rect> SignPlaces => _processors.Values.Select(static processor => processor.SignPlace).OfType<Rect>();

    private static TalkAsyncController Talks => TalkAsyncController.Instance;

    public ObjectBubbleProcessor Get(LocationObject obj)
    {
        if (!_processors.TryGetValue(obj, out var processor))
            _processors[obj] = processor = new ObjectBubbleProcessor(obj);
        return processor;
    }

    public void ShowByState(LocationObject obj) => Get(obj).ShowByState();

    public bool IsWaitingForTouch(LocationObject obj) => Get(obj).NeedExpandingForInteraction;

    public bool IsSeen(LocationObject obj) => Get(obj).IsSeen;

    public bool TryExpandByTouch(LocationObject obj) => Get(obj).TryExpandByTouch();

    public void ShowPrice(LocationObject obj)
    {
        ResetTouchFocus(obj);
        if (IsWaitingForTouch(obj))
            TryExpandByTouch(obj);
        else if (obj.TimerProcessor.TryReveal())
            ShowByState(obj);
    }

    public void ResetTouchFocus(LocationObject? except)
    {
        foreach (var (obj, processor) in _processors)
        {
            if (obj != except)
                processor.RemoveTouchFocus();
        }
    }

    public void HoldForInteraction(LocationObject obj) => Get(obj).HoldForInteraction();

    public void ShowIngredientsLack(LocationObject avatar, JConfigRecipe recipe) => Get(avatar).ShowIngredientsLack(recipe);

    public void Say(LocationObject speaker, string text, float seconds)
    {
        if (!Talks.IsTalkKnown(speaker, text))
            Talks.EnqueueTalk(speaker, text, seconds);
    }

    public void ClearTalks(LocationObject speaker, string? text = null) => Talks.ClearObjectTalks(speaker, text);

    public void ClearAllTalks() => Talks.ClearAllTalks();

    public void BreakWaitingRemark() => M3ResultReaction.Instance.TryBreakWaitingBubble();

    public void ShowProgress(LocationObject obj, Action onClosed) =>
        InterfaceController.Instance.ShowWindow(Progress.Create(obj.SceneObject, "", null, onClosed));

    public float? GetShadowHeight(LocationObject obj) => _processors.GetValueOrDefault(obj)?.GetShadowHeight();

    public void Clean(LocationObject obj)
    {
        if (_processors.Remove(obj, out var processor))
            processor.Clean();
    }
}
