namespace Match3.ECS.View;

/// <summary>A flash over one cell that goes back to the store when it has faded.</summary>
public sealed class ExplosionView : Component, IExplosionView
{
    private const float brightIncrease = 6.5f;

    /// <summary>Alpha a second.</summary>
    [Authored] private float _brightDecrease = 2;

    [Authored] private SpriteRenderer _renderer;

    private bool _needShow, _needHide;
    private float _alpha;

    public float StartDelay { get; set; }

    public float BrightDecrease { set => _brightDecrease = value; }

    protected override void OnEnabled()
    {
        (_alpha, _needShow, _needHide) = (0, true, true);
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
            _alpha -= Time.Delta * _brightDecrease;
            Show();
            _needHide = _alpha > 0;
            if (!_needHide)
                ViewFacade.ViewFactory.TryStoreView(Owner);
        }
    }

    private void Show() => _renderer.Color = Color.White.WithAlpha(_alpha);
}
