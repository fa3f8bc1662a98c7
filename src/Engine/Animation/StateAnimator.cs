namespace Engine;

/// <summary>Where an animator stands, to come back to. The default value names no state.</summary>
public readonly record struct AnimatorMoment(string? State, float NormalizedTime);

/// <summary>
/// Goes through the states of a <see cref="StateMachine"/> and plays what they hold. At most one transition happens in a
/// frame, after the pose and the marked moments of the state it leaves. A trigger stays set until a transition uses it.
/// </summary>
public sealed class StateAnimator : Component, IMoving, IChecked
{
    private readonly ClipBindings _bindings = new();
    private int[] _values = [];
    private State? _state;
    private Playback? _playback;
    private FrameClock _clock;
    private long _enteredIn;
    private bool _hasStarted;
    private bool _isAnnounced;

    /// <summary>A state was entered. The first one is told after all components have started.</summary>
    public event Action<string>? StateEntered;

    public event Action<string>? StateLeft;

    [Authored]
    public StateMachine? States
    {
        get;
        set
        {
            field = value;
            _bindings.Clear();
            Reset();
        }
    }

    [Authored]
    public float Speed { get; set; } = 1;

    [Authored]
    public Clock Clock { get; set; }

    /// <summary>Keep state and values while the object is inactive; otherwise it starts anew.</summary>
    [Authored]
    public bool KeepsState { get; set; }

    /// <summary>Whose animations the states play; by default the one on this object or below.</summary>
    [Authored]
    public Skeleton? Skeleton { get; set; }

    /// <summary>Empty before the first one is entered.</summary>
    public string State => _state?.Name ?? "";

    /// <summary>0 at the start of what the state plays, 1 at its end.</summary>
    public float NormalizedTime => _playback?.NormalizedTime ?? 0;

    /// <summary>What the state plays has come to its end; one without anything to play always has.</summary>
    public bool HasEnded => _playback is null || _playback.HasEnded;

    public AnimatorMoment Moment => new(_state?.Name, NormalizedTime);

    /// <summary>Stays set until a transition uses it.</summary>
    public void SetTrigger(string name) => Set(name, 1);

    public void ResetTrigger(string name) => Set(name, 0);

    public void Set(string name, bool value) => Set(name, value ? 1 : 0);

    public void Set(string name, int value)
    {
        if (IndexOf(name) is var index and >= 0)
            _values[index] = value;
    }

    public int GetInt(string name) => IndexOf(name) is var index and >= 0 ? _values[index] : 0;

    public bool Has(string parameter) => States?.IndexOf(parameter) >= 0;

    /// <summary>Goes to a state at once, whatever the transitions say.</summary>
    public void Play(string state, float normalizedTime = 0)
    {
        foreach (var candidate in States?.States ?? [])
        {
            if (candidate.Name != state)
                continue;
            Enter(candidate, normalizedTime);
            return;
        }
        EngineLog.Error($"{Owner.Path} has no animator state {state}");
    }

    public void Play(AnimatorMoment moment)
    {
        if (moment.State is not null)
            Play(moment.State, moment.NormalizedTime);
    }

    /// <summary>Back to the first state, without triggers, all values as the file has them. The state before gets no farewell.</summary>
    public void Reset()
    {
        (_state, _playback, _isAnnounced) = (null, null, false);
        _values = [.. States?.StartValues ?? []];
        if (IsRunning)
            EnterFirst();
    }

    /// <summary>Length in seconds of what a state with this name, clip or animation plays; 0 for an unknown one.</summary>
    public float LengthOf(string name)
    {
        foreach (var state in States?.States ?? [])
        {
            if (state.Name == name || state.Clip?.Name == name || state.Animation == name)
                return state.Clip?.Length ?? (state.Animation is null ? 0 : FindSkeleton()?.Data?.Find(state.Animation)?.Length ?? 0);
        }
        return 0;
    }

    public IEnumerable<string> FindFaults()
    {
        foreach (var state in States?.States ?? [])
        {
            if (state.Clip is not null)
            {
                foreach (string fault in new ClipBinding(Owner, state.Clip).Faults)
                    yield return fault;
            }
            if (state.Animation is not null && FindSkeleton()?.Data?.Find(state.Animation) is null)
                yield return $"{Owner.Path}, state {state.Name}: there is no skeleton with an animation {state.Animation}";
        }
    }

    void IMoving.Move()
    {
        _hasStarted = true;
        if (_state is null)
            return;
        if (!_isAnnounced)
            Announce();
        if (_state?.Clip is { } clip && _playback is { IsDone: false } playback)
        {
            playback.Advance(_enteredIn == Time.Frame ? 0 : _clock.Delta(this, Clock) * Speed * _state.Speed);
            var binding = _bindings.Of(Owner, clip);
            binding.Write(playback.Time);
            binding.CallMoments(playback);
        }
        else if (_state?.Animation is not null && _playback is not null)
        {
            _playback.Speed = Speed * _state.Speed;
        }
        if (!IsDestroyed && IsRunning)
            TakeTransition();
    }

    private protected override void Join()
    {
        Game.Current.Motion.Add(this);
        if (_state is null)
            EnterFirst();
    }

    private protected override void Leave()
    {
        Game.Current.Motion.Remove(this);
        if (!KeepsState && !Owner.ActiveInTree)
            Reset();
    }

    private void EnterFirst()
    {
        if (States is not null)
            Enter(States.States[0], 0);
    }

    private void TakeTransition()
    {
        foreach (var transition in (List<Transition>)States!.Transitions)
        {
            if ((transition.From is not null && transition.From != _state) || !IsOpen(transition))
                continue;
            foreach (var condition in transition.Conditions)
            {
                if (condition.Comparison == Comparison.Trigger)
                    _values[condition.Parameter] = 0;
            }
            Enter(transition.To, 0);
            return;
        }
    }

    private bool IsOpen(Transition transition)
    {
        bool usesTrigger = false;
        foreach (var condition in transition.Conditions)
        {
            int value = condition.Parameter < 0 ? 0 : _values[condition.Parameter];
            bool holds = condition.Comparison switch
            {
                Comparison.Trigger => value != 0,
                Comparison.Equal => value == condition.Number,
                Comparison.Other => value != condition.Number,
                Comparison.Less => value < condition.Number,
                Comparison.More => value > condition.Number,
                _ => HasEnded,
            };
            if (!holds)
                return false;
            usesTrigger |= condition.Comparison == Comparison.Trigger;
        }
        // "From any state" would otherwise enter the same state again and again while a switch is on.
        return transition.From is not null || transition.To != _state || usesTrigger;
    }

    private void Enter(State state, float normalizedTime)
    {
        Leave(_state);
        _state = state;
        _enteredIn = Time.Frame;
        if (state.Clip is { } clip)
        {
            _playback = new Playback(clip, state.Loop is { } loop ? loop ? ClipWrap.Loop : ClipWrap.Once : null) { NormalizedTime = normalizedTime };
            var binding = _bindings.Of(Owner, clip);
            binding.Restart();
            binding.Write(_playback.Time);
        }
        else if (state.Animation is not null && FindSkeleton() is { } skeleton)
        {
            _playback = skeleton.Play(state.Animation, state.Loop ?? false);
            if (_playback is not null)
            {
                _playback.NormalizedTime = normalizedTime;
                _playback.Speed = Speed * state.Speed;
                skeleton.Update(0);
            }
        }
        if (_hasStarted)
            Announce();
    }

    private void Leave(State? state)
    {
        if (state is null)
            return;
        _state = null;
        _playback = null;
        if (_isAnnounced)
            StateLeft?.Invoke(state.Name);
        _isAnnounced = false;
    }

    private void Announce()
    {
        _isAnnounced = true;
        if (_state is not null)
            StateEntered?.Invoke(_state.Name);
    }

    private int IndexOf(string parameter)
    {
        int index = States?.IndexOf(parameter) ?? -1;
        if (index < 0)
            EngineLog.Warning($"{Owner.Path}: the animator has no parameter {parameter}");
        return index;
    }

    private Skeleton? FindSkeleton() => Skeleton = Skeleton.Alive() ?? Owner.GetInChildren<Skeleton>(inactive: true);
}
