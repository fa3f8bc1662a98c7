namespace Mirel.Story;

/// <summary>What the two talk about: a picture in a frame, or a small one without. A new one waits until the one before has gone.</summary>
public sealed class DialogSlide : Component
{
    public const string SLIDES_PATH = "slides";

    [Authored] private Image _iconSimple;
    [Authored] private Image _iconWithFrame;
    [Authored] private SceneObject _frameImage;
    [Authored] private StateAnimator _animator;

    private SlideAnimState _currentAnimState = SlideAnimState.Idle;
    private SlideData? _currentSlide;
    private SlideData? _nextSlide;

    /// <summary>Named like the triggers of the animator.</summary>
    public enum SlideAnimState
    {
        ShowLeft = 0,
        ShowRight = 1,
        HideLeft = 2,
        HideRight = 3,
        Idle = 4,
    }

    /// <param name="isLeftSide">It belongs to the one on the left.</param>
    public void ProcessMessage(string? slide, string? icon, bool isLeftSide)
    {
        if (slide.IsFilled())
            Show(new SlideData(slide, isLeftSide, WithFrame: true));
        else if (icon.IsFilled())
            Show(new SlideData(icon, isLeftSide, WithFrame: false));
        else
            Hide();
    }

    public void Hide()
    {
        _nextSlide = null;
        Leave();
    }

    /// <summary>Called by the clips that take it away.</summary>
    public void OnHideAnimComplete()
    {
        var next = _nextSlide;
        Clear();
        if (next is not null)
            Show(next);
    }

    /// <summary>At once.</summary>
    public void Clear()
    {
        (_currentSlide, _nextSlide, _currentAnimState) = (null, null, SlideAnimState.Idle);
        Owner.Active = false;
    }

    /// <summary>Behind another window its animator forgets where it was. The line that begins again brings the picture anew.</summary>
    protected override void OnDisabled() => Clear();

    private void Show(SlideData slide)
    {
        if (_currentSlide is { } current)
        {
            bool isLeaving = _currentAnimState is SlideAnimState.HideLeft or SlideAnimState.HideRight;
            if (!isLeaving && current.HasSameVisual(slide))
                return;
            _nextSlide = slide;
            Leave();
            return;
        }
        _currentSlide = slide;
        Owner.Active = true;
        _frameImage.Active = slide.WithFrame;
        _iconSimple.Owner.Active = !slide.WithFrame;
        var picture = new TokenLibObject(slide.Picture, SLIDES_PATH);
        if (slide.WithFrame)
            ImageLoader.Instance.SetSpriteToImage(_iconWithFrame, picture);
        else
            ImageLoader.Instance.SetSpriteToImage(_iconSimple, picture, static (_, image) => image.Alive()?.SetNativeSize());
        Animate(slide.IsLeftSide ? SlideAnimState.ShowLeft : SlideAnimState.ShowRight);
    }

    private void Leave()
    {
        if (_currentAnimState is SlideAnimState.ShowLeft or SlideAnimState.ShowRight)
            Animate(_currentAnimState == SlideAnimState.ShowLeft ? SlideAnimState.HideLeft : SlideAnimState.HideRight);
    }

    private void Animate(SlideAnimState state)
    {
        _currentAnimState = state;
        _animator.SetTrigger(state.ToString());
    }

    private sealed record SlideData(string Picture, bool IsLeftSide, bool WithFrame)
    {
        public bool HasSameVisual(SlideData other) => Picture == other.Picture && WithFrame == other.WithFrame;
    }
}
