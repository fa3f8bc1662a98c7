namespace Engine;

/// <summary>A piece of behaviour on a scene object. The callbacks are empty here; which ones a class overrides is looked up once.</summary>
public abstract class Component : IMortal
{
    private bool _enabled = true;
    private bool _created;
    private List<Routine>? _routines;

    protected Component() => Kind = ComponentKind.Of(GetType());

    internal ComponentKind Kind { get; }

    /// <summary>Counts up in order of creation; callbacks run in this order.</summary>
    internal long Number { get; } = NextNumber++;

    private static long NextNumber { get; set; }

    internal bool IsStarted { get; set; }

    /// <summary>The counterpart in the copy that is being made right now.</summary>
    [AlwaysAlive]
    internal Component? Twin { get; set; }

    public SceneObject Owner { get; internal set; } = null!;

    public bool IsDestroyed { get; private set; }

    /// <summary>Between <see cref="OnEnabled"/> and <see cref="OnDisabled"/>.</summary>
    public bool IsRunning { get; private set; }

    [Authored]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value || IsDestroyed)
                return;
            _enabled = value;
            Refresh();
        }
    }

    public T? Get<T>() where T : class => Owner.Get<T>();

    /// <summary>
    /// Runs until its end, or until the object is deactivated or destroyed; disabling the component alone does not end it.
    /// The first step runs at once. On an inactive object nothing starts. <see cref="Game.Routines"/> runs routines without an owner.
    /// </summary>
    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        var routine = Game.Current.Routines.Start(steps, this);
        if (!routine.IsDone)
        {
            _routines ??= [];
            _routines.RemoveAll(static r => r.IsDone);
            _routines.Add(routine);
        }
        return routine;
    }

    public void StopRoutines()
    {
        if (_routines is null)
            return;
        foreach (var routine in _routines.ToArray())
            routine.Stop();
        _routines.Clear();
    }

    /// <summary>Takes effect at the end of the frame; from now on the component counts as absent.</summary>
    public void Destroy() => Owner.Remove(this);

    public void DestroyNow()
    {
        if (IsDestroyed)
            return;
        Owner.Remove(this, bury: false);
        Bury();
    }

    /// <summary>Once, inside the call that makes the component, when it is first active in the tree.</summary>
    protected internal virtual void OnCreated() { }

    /// <summary>After <see cref="OnCreated"/>, then at each activation.</summary>
    protected internal virtual void OnEnabled() { }

    /// <summary>Once, before the first frame step.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnFrame() { }

    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnFixedStep() { }

    protected internal virtual void OnDisabled() { }

    protected internal virtual void OnDestroyed() { }

    /// <summary>The window was minimised or restored.</summary>
    protected internal virtual void OnPause(bool paused) { }

    protected internal virtual void OnFocus(bool focused) { }

    protected internal virtual void OnLowMemory() { }

    /// <summary>The game ends. What must be kept has to be written before this returns.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>The component stands on its object now, whether it runs or not; originals of templates get this too.</summary>
    private protected virtual void OnAttached() { }

    internal void Attached() => OnAttached();

    /// <summary>Engine classes join and leave their registries here, so that game classes need not call a base method.</summary>
    private protected virtual void Join() { }

    /// <summary>Comes at once when the component is destroyed, so that nobody finds it any more.</summary>
    private protected virtual void Leave() { }

    /// <summary>Brings the running state in line with the switches of the component and its object.</summary>
    internal void Refresh()
    {
        bool active = Owner.ActiveInTree && !IsDestroyed;
        if (!active)
            StopRoutines();
        if (!_created && active)
        {
            _created = true;
            if ((Kind.Moments & Moments.Created) != 0)
                EngineLog.Guard(this, static c => c.OnCreated());
        }
        bool run = _enabled && Owner.ActiveInTree && !IsDestroyed;
        if (run == IsRunning)
            return;
        IsRunning = run;
        if (run)
        {
            Join();
            Game.Current.Callbacks.Add(this);
            if ((Kind.Moments & Moments.Enabled) != 0)
                EngineLog.Guard(this, static c => c.OnEnabled());
        }
        else
        {
            Withdraw();
            EngineLog.Guard(this, static c => c.OnDisabled());
        }
    }

    /// <summary>Absent from now on: no callback but the farewell comes any more.</summary>
    internal void MarkDestroyed()
    {
        IsDestroyed = true;
        if (IsRunning)
            Withdraw();
    }

    /// <summary>The farewell.</summary>
    internal void Bury()
    {
        StopRoutines();
        if (IsRunning)
        {
            IsRunning = false;
            EngineLog.Guard(this, static c => c.OnDisabled());
        }
        if (_created)
            EngineLog.Guard(this, static c => c.OnDestroyed());
    }

    private void Withdraw()
    {
        Leave();
        Game.Current.Callbacks.Remove(this);
    }
}
