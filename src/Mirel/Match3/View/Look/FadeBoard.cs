/*
 * Fades a board's graphics in or out as a wave along directionVector. Callers first register
 * graphics with Add and AddDelayed, and growing objects with AddScaleObjects, then start FadeIn or
 * FadeOut. Add groups graphics by their projected position, and each group gets one tween on the
 * board, delayed by its segment number. The delayed list fades as a single group, after the wave
 * on the way in and before it on the way out.
 */
using Match3.ECS.View;

namespace Match3.Infrastructure.View;

/// <summary>One coming or going of the board. What lies side by side across the wave's way fades together; masks come last and go first.</summary>
/// <param name="board">Its end is the end of the fade.</param>
public sealed class FadeBoard(SceneObject board, Vector2 directionVector)
{
    private const float GraphicsStep = 0.5f;
    private const float ItemsStep = 1;
    private const float SmallScale = 0.2f;

    private readonly M3ViewHabits.FadeEffect _config = Configuration.ViewHabits.FadeParams;
    private readonly Dictionary<int, List<Faded>> _segments = [];
    private readonly List<Faded> _delayed = [];
    private readonly List<SceneObject> _scaleItems = [];

    /// <summary>
    /// Everything registered by Add or AddDelayed, so that FadeOutLatecomers does not start a
    /// second fade on it.
    /// </summary>
    private readonly HashSet<Graphic> _known = [];

    /// <summary>Texts, pictures, darkness and skeletons; the others are short-lived.</summary>
    public void Add(IEnumerable<Graphic> graphics)
    {
        foreach (var graphic in graphics.Where(IsReady))
        {
            _known.Add(graphic);
            int segment = SegmentOf(graphic.Owner, GraphicsStep);
            if (!_segments.TryGetValue(segment, out var together))
                _segments.Add(segment, together = []);
            // The alpha is recorded before any fade changes it, and later serves as the full
            // value. This is why IsReady turns away graphics whose owner is being tweened.
            together.Add(new Faded(graphic, graphic.Alpha));
        }
    }

    public void AddDelayed(IEnumerable<Graphic> graphics)
    {
        foreach (var graphic in graphics.Where(IsReady))
        {
            _known.Add(graphic);
            _delayed.Add(new Faded(graphic, graphic.Alpha));
        }
    }

    /// <summary>These also grow when the board comes.</summary>
    public void AddScaleObjects(IEnumerable<SceneObject> items) => _scaleItems.AddRange(items);

    public void FadeIn()
    {
        ScaleInWithDelayByOrdinate();
        Fade(_config.StartDelay, startAlpha: 0, endAlpha: 1);
        FadeDelayedItems(_config.StartDelay + TotalFadeSeconds(), startAlpha: 0, endAlpha: 1);
    }

    public void FadeOut()
    {
        FadeDelayedItems(0, startAlpha: 1, endAlpha: 0);
        // The wave waits one FadeTime, which is how long the delayed group needs to vanish.
        Fade(_config.FadeTime, startAlpha: 1, endAlpha: 0);
    }

    /// <summary>What came as the board began to go vanishes with it.</summary>
    public void FadeOutLatecomers(IEnumerable<Graphic> graphics)
    {
        foreach (var graphic in graphics.Where(IsLasting))
        {
            // The same delay as segment 0 of the wave in FadeOut.
            if (!_known.Contains(graphic))
                Tween.Alpha(graphic, to: 0, _config.FadeTime).After(_config.FadeTime);
        }
    }

    /// <summary>
    /// Counts the segments that hold something: 5 segments, a DeltaDelay of 0.1 and a FadeTime of
    /// 0.5 give 1 second.
    /// </summary>
    public float TotalFadeSeconds() => _config.DeltaDelay * _segments.Count + _config.FadeTime;

    /// <summary>Nothing else fades it right now.</summary>
    private static bool IsReady(Graphic graphic) => IsLasting(graphic) && !Tween.IsMoving(graphic.Owner);

    private static bool IsLasting(Graphic graphic) => graphic is SpriteRenderer or MeshRenderer or Skeleton or Text;

    /// <summary>
    /// Projects the position onto the direction and rounds to steps: with direction (0, 1) and step
    /// 0.5, a y of 1.3 gives 2.6 and so segment 3. Places on the negative side give negative
    /// numbers.
    /// </summary>
    private int SegmentOf(SceneObject item, float step) =>
        (int)MathF.Round(Vector2.Dot(directionVector, new Vector2(item.Position.X, item.Position.Y)) / step);

    private void ScaleInWithDelayByOrdinate()
    {
        foreach (var item in _scaleItems)
        {
            // ItemsStep is twice GraphicsStep, so the delay per segment is doubled to keep pace
            // with the fade: at distance 3 an item is in segment 3 and a graphic in segment 6, and
            // both wait 6 DeltaDelay.
            float delay = MathF.Max(0, _config.StartDelay + 2 * _config.DeltaDelay * SegmentOf(item, ItemsStep));
            item.LocalScale = new Vector3(SmallScale, SmallScale, 1);
            // ItemStretchable overwrites the scale of its view, so there the growth has to be one
            // of its layers and not a tween.
            if (item.Get<ItemStretchable>() is not null)
                ItemStretchable.TryStretchByCurveWithDelay(item, _config.ScaleCurve, delay);
            else
                Tween.Scale(item, 1, _config.FadeTime).After(delay).Ease(_config.ScaleCurve);
        }
    }

    private void Fade(float startDelay, float startAlpha, float endAlpha)
    {
        foreach (var (segment, together) in _segments)
            Fade(together, startDelay + _config.DeltaDelay * segment, startAlpha, endAlpha);
    }

    private void FadeDelayedItems(float delay, float startAlpha, float endAlpha) => Fade(_delayed, delay, startAlpha, endAlpha);

    private void Fade(List<Faded> together, float delay, float startAlpha, float endAlpha)
    {
        // Applied at once, or the graphics would show at their old alpha until the delay is over.
        SetAlpha(startAlpha);
        // Negative segments can push the delay below zero; those start immediately.
        Tween.Value(board, startAlpha, endAlpha, _config.FadeTime, SetAlpha).After(MathF.Max(0, delay));

        void SetAlpha(float alpha)
        {
            foreach (var (graphic, ownAlpha) in together)
            {
                // A graphic may have been destroyed between its registration and this step of the
                // tween.
                if (!graphic.IsDestroyed)
                    graphic.Alpha = ownAlpha * alpha;
            }
        }
    }

    /// <param name="OwnAlpha">Translucent pictures stay so.</param>
    private readonly record struct Faded(Graphic Graphic, float OwnAlpha);
}
