namespace Match3.ECS.View;

/// <summary>A flash over one cell that goes back to the store when it has faded.</summary>
public sealed class ExplosionView : Component, IExplosionView
{
    private const float brightIncrease = 6.5f;

    /// <summary>Alpha a second.</summary>
    [Authored] private float _brightDecrease = 2;

    [Authored] private SpriteRenderer _renderer;

    private bool _needShow, _needHide;
    private float _alpha, _decrease;

    public float StartDelay { get; set; }

    public float BrightDecrease { set => _decrease = value; }

    protected override void OnEnabled()
    {
        (_alpha, _decrease, _needShow, _needHide) = (0, _brightDecrease, true, true);
        Show();
    }

    protected override void OnFrame()
    {
        if (StartDelay > 0)
        {
            StartDelay -= Time.Delta;
        }
        else if (_needShow)
        {
            _alpha += Time.Delta * brightIncrease;
            Show();
            _needShow = _alpha < 1;
        }
        else if (_needHide)
        {
            _alpha -= Time.Delta * _decrease;
            Show();
            _needHide = _alpha > 0;
            if (!_needHide)
                ViewFacade.ViewFactory.TryStoreView(Owner);
        }
    }

    private void Show() => _renderer.Color = Color.White.WithAlpha(_alpha);
}
