namespace Match3.ECS.View;

/// <summary>A frog turns to its target, gathers itself and jumps there.</summary>
public sealed class FrogTurnJumpView : Component
{
    private const string TurnAnimation = "turn";
    private const string ReadyAnimation = "ready";
    private const string JumpAnimation_1st = "jump";
    private const string JumpAnimation_2nd = "jump2";
    private const float ShortJump = 2;

    /// <summary>Drawn facing left.</summary>
    [Authored] private Skeleton _skeleton;

    private ReactionsEntity? _entity;
    private Vector3 _sourcePos, _targetPos;
    private bool _isRotated, _needTurn, _isShortJump;
    private float _turnPhaseDuration, _readyPhaseDuration, _jumpPhaseDuration, _jumpHeight;
    private float _time;
    private Phase _currentPhase = Phase.None;

    private enum Phase
    {
        None = -1,
        Turn = 0,
        Ready = 1,
        Jump = 2,
    }

    /// <summary>It shows one frame before it starts, and looks the way that it came.</summary>
    public void Setup(ReactionsEntity frogJump)
    {
        _entity = frogJump;
        _isRotated = frogJump.hasPreviousPosition && frogJump.previousPosition.Value.x < frogJump.frogTarget.SourcePosition.x;
        Face(right: _isRotated);
    }

    protected override void OnStart()
    {
        if (_entity is not { hasFrogTarget: true, hasDelay: true } jump)
        {
            EngineLog.Error($"Nothing to jump for {_entity}");
            Enabled = false;
            return;
        }
        var settings = Configuration.Settings;
        _sourcePos = ViewFacade.PositionToWorld(jump.frogTarget.SourcePosition);
        _targetPos = ViewFacade.PositionToWorld(jump.position.Value);
        _needTurn = _sourcePos.X < _targetPos.X != _isRotated;
        var way = Vector3.Abs(_targetPos - _sourcePos);
        _isShortJump = way.X <= ShortJump && way.Y <= ShortJump;
        _turnPhaseDuration = settings.FrogTurnDuration;
        _readyPhaseDuration = settings.FrogReadyPhaseDuration;
        _jumpPhaseDuration = _isShortJump ? settings.FrogJump1stFlightDuration : settings.FrogJump2ndFlightDuration;
        _jumpHeight = settings.FrogJumpHeight;
    }

    protected override void OnFrame()
    {
        _time += Time.Delta;
        if (_currentPhase == Phase.None)
        {
            _currentPhase = Phase.Turn;
            if (_needTurn)
                _skeleton.Play(TurnAnimation, loop: false);
        }
        if (_time < _turnPhaseDuration)
            return;
        if (_currentPhase == Phase.Turn)
        {
            _currentPhase = Phase.Ready;
            Face(right: _isRotated != _needTurn);
            _skeleton.Play(ReadyAnimation, loop: false);
        }
        float flown = _time - _turnPhaseDuration - _readyPhaseDuration;
        if (flown < 0)
            return;
        if (_currentPhase == Phase.Ready)
        {
            _currentPhase = Phase.Jump;
            _skeleton.Play(_isShortJump ? JumpAnimation_1st : JumpAnimation_2nd, loop: false);
        }
        float part = Math.Clamp(flown / _jumpPhaseDuration, 0, 1), fromTop = 2 * part - 1;
        var place = Vector3.Lerp(_sourcePos, _targetPos, part);
        Owner.Position = new Vector3(place.X, place.Y + (1 - fromTop * fromTop) * _jumpHeight, 0);
    }

    private void Face(bool right) => _skeleton.Owner.LocalScale = new Vector3(right ? -1 : 1, 1, 1);
}

/// <summary>A frog's farewell looks the way that it came.</summary>
public sealed class FrogTurnedExplosion : Component
{
    [Authored] private Skeleton _skeleton;

    public void Setup(ReactionsEntity frogJump)
    {
        if (frogJump is not { hasPosition: true, hasPreviousPosition: true, hasDelay: true })
            EngineLog.Error($"Can't calculate frog explode rotation {frogJump}");
        else if (ViewFacade.PositionToWorld(frogJump.position.Value).X > ViewFacade.PositionToWorld(frogJump.previousPosition.Value).X)
            _skeleton.Owner.LocalScale = new Vector3(-1, 1, 1);
    }
}
