namespace UI.Drop;

/// <summary>Bounces on the ground, rests a moment and flies.</summary>
public sealed class BouncingDropMover : DropItemMover
{
    private const string TRAIL_GOLD = "GUI/trail_gold";
    private const string TRAIL_BLUE = "GUI/trail_blue";
    private const float _mass = 1000;
    private const float _fadeSpeed = 3;
    private const float MAX_Y_OFFSET = 2;

    /// <summary>So that several things lie beside each other.</summary>
    private const float Spread = 9;

    /// <summary>Half as wide as who stands there.</summary>
    private const float Beside = 42;

    private const float Bounce = -0.7f;
    private const float LeastHeight = 3;

    private float _height = 80;
    private float _ySpeed;
    private float _xOffset;
    private float _xStart;
    private float _yOffset;
    private float _moveTime;
    private bool _isGroundTouched;
    private bool _isFading;
    private Vector3 _fadeStartPosition;
    private float _fadeTimer;
    private float _fadeWaitTime;
    private float _fadeStep;

    public override bool IsComplete => _fadeStep >= 1;

    private bool HasBounced => _height <= 0 && MathF.Abs(_ySpeed) < 1;

    public override void Init(DropItem item, IDropTarget? target)
    {
        base.Init(item, target);
        float direction = Random.Shared.Next(2) == 0 ? -1 : 1;
        _xStart = Beside * direction;
        _yOffset = Between(-MAX_Y_OFFSET, MAX_Y_OFFSET);
        // Those that drift up or down move less to the side.
        _xOffset = Spread * (MathF.Cos(MathF.Abs(_yOffset / MAX_Y_OFFSET) * MathF.PI / 2) * 0.7f + 0.3f) * Between(9, 10) * direction;
        _yOffset *= Spread;
        Move();
    }

    public override void Move()
    {
        if (_isFading)
            MoveFade();
        else if (HasBounced)
            PrepareFadeOut();
        else
            MoveDrop();
    }

    public override void ForceMoving() => TryStartFading();

    private static float Between(float low, float high) => low + (high - low) * Random.Shared.NextSingle();

    private void MoveDrop()
    {
        float dt = Time.Delta;
        _ySpeed -= dt * _mass;
        _height += dt * _ySpeed;
        if (_height < 0)
            TouchGround(dt);
        _moveTime += dt;
        Item.Owner.LocalPosition = StartPosition + new Vector3(_xStart + _xOffset * _moveTime, _height + _yOffset * _moveTime, 0);
    }

    private void TouchGround(float dt)
    {
        _ySpeed *= Bounce;
        if (MathF.Abs(_ySpeed) < dt * _mass)
            _ySpeed = 0;
        _height *= -0.5f;
        // What no longer bounces lies still, however long a frame takes.
        if (_ySpeed == 0 || MathF.Abs(_height) < LeastHeight)
            _height = 0;
        if (_isGroundTouched)
            return;
        _isGroundTouched = true;
        AudioManager.GetInstance()?.PlaySoundDrop(Item.ItemName == PortfolioManager.RESOURCES_EXP ? SoundEnum.ExpDrop : SoundEnum.ItemDrop);
        Item.TryShowTrail(GetTrailPath());
    }

    private void PrepareFadeOut()
    {
        if (_fadeWaitTime == 0)
            _fadeWaitTime = Between(0.25f, 0.5f);
        else if ((_fadeTimer += Time.FixedDelta) >= _fadeWaitTime)
            TryStartFading();
    }

    private void TryStartFading()
    {
        if (_isFading)
            return;
        (_isFading, _fadeStep, _fadeStartPosition) = (true, 0, Item.Owner.LocalPosition);
    }

    /// <summary>The counter may move meanwhile.</summary>
    private void MoveFade()
    {
        _fadeStep = MathF.Min(1, _fadeStep + Time.Delta * _fadeSpeed);
        var target = CalculateTargetPosition() with { Z = _fadeStartPosition.Z };
        Item.Owner.LocalPosition = Vector3.Lerp(_fadeStartPosition, target, _fadeStep);
        Item.SetFadeStep(_fadeStep);
    }

    private string? GetTrailPath() => Item.ItemName switch
    {
        PortfolioManager.RESOURCES_CRYSTAL => TRAIL_GOLD,
        PortfolioManager.RESOURCES_ENERGY => TRAIL_BLUE,
        var item => item.StartsWith(PortfolioManager.RESOURCES_CRAFT, StringComparison.Ordinal) ? TRAIL_BLUE : null,
    };
}
