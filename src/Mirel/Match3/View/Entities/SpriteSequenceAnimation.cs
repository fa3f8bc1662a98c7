namespace Match3.ECS.View;

/// <summary>Flips through pictures.</summary>
public sealed class SpriteSequenceAnimation : Component
{
    [Authored] private SpriteRenderer? _spriteRenderer;
    [Authored] private Sprite[] _spritesSequence = [];
    [Authored] public float FPS = 30;
    [Authored] public bool loop = true;

    /// <summary>Destroys the object after the last picture.</summary>
    [Authored] public bool deleteOnFinish;

    private float _time;

    protected override void OnCreated() => _spriteRenderer = _spriteRenderer.Alive() ?? Owner.GetInChildren<SpriteRenderer>();

    protected override void OnFrame()
    {
        _time += Time.Delta;
        if (_spritesSequence.Length == 0)
            return;
        _spriteRenderer.Alive()?.Sprite = _spritesSequence[(int)(_time * FPS) % _spritesSequence.Length];
        if (loop || _time <= _spritesSequence.Length / FPS)
            return;
        if (deleteOnFinish)
            Owner.Destroy();
        else
            Enabled = false;
    }
}
