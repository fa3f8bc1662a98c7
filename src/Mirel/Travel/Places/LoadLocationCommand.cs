namespace Mirel.Travel;

/// <summary>
/// Takes the player to another place: <c>LoadLocationCommand.CreateAndExecute("greenhouse")</c>. Requests for the same place
/// become one; for another one they wait until the player could go on.
/// </summary>
public sealed class LoadLocationCommand : AbstractCommand
{
    private readonly string _name;

    private LoadLocationCommand(string name)
    {
        _name = name;
        Active.Add(this);
    }

    /// <summary>A level that has begun meanwhile is played to its end first.</summary>
    private static bool CanLeave => !ObjectScene.IsSceneLoading && ObjectScene.CurrentM3Level is null;

    private static List<LoadLocationCommand> Active => Registry.Instance.Commands;

    /// <param name="name">With or without "location/".</param>
    public static void CreateAndExecute(string? name, Action<LoadLocationCommand>? whenDone = null)
    {
        if (string.IsNullOrEmpty(name))
        {
            Log.Error(nameof(LoadLocationCommand), "Attempt to load location with empty name");
            return;
        }
        string path = GetPath(name);
        var running = GetActiveCommand(path);
        var command = running ?? new LoadLocationCommand(path);
        if (whenDone is not null)
            command.AddCompleteHandler(_ => whenDone(command));
        if (running is null)
            command.Execute();
    }

    /// <summary>The place was asked for and is not there yet.</summary>
    /// <param name="location">Null for any.</param>
    public static bool IsPending(string? location = null) => string.IsNullOrEmpty(location) ? Active.Count > 0 : GetActiveCommand(location) is not null;

    public static LoadLocationCommand? GetActiveCommand(string location) => Active.Find(command => command._name == location);

    public static string GetPath(string name) =>
        name.StartsWith(JConfigContentMap.LocationFolder, StringComparison.Ordinal) ? name : JConfigContentMap.LocationFolder + name;

    public override void NotifyComplete()
    {
        SceneEvent.Ready.RemoveListener(RetryOnSceneReady);
        SceneEvent.Ready.RemoveListener(NotifyCompleteOnSceneReady);
        SceneEvent.FinishLoad.RemoveListener(DeactivateCommand);
        Active.Remove(this);
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        if (!CanLeave)
        {
            SceneEvent.Ready.AddListener(RetryOnSceneReady);
            return;
        }
        LoadingScreen.Instance.CancelCallbacks();
        Load();
    }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("location", _name, flags) ?? "";

    private void RetryOnSceneReady()
    {
        // Another one that has waited, too, may have begun just now.
        if (!CanLeave)
            return;
        SceneEvent.Ready.RemoveListener(RetryOnSceneReady);
        Load();
    }

    private void Load()
    {
        SceneEvent.FinishLoad.AddListener(DeactivateCommand);
        SceneEvent.Ready.AddListener(NotifyCompleteOnSceneReady);
        var queue = LoadSceneQueue.GetQueue(_name);
        queue.AddProgressHandler(static evt => LoadingScreen.Instance.UpdateProgress(evt.Progress));
        queue.AddCompleteHandler(static _ => new HideLoadingAndDispatchReadyCommand().Execute());
        queue.Execute();
    }

    /// <summary>From here on the place can be asked for anew.</summary>
    private void DeactivateCommand(string loaded)
    {
        SceneEvent.FinishLoad.RemoveListener(DeactivateCommand);
        if (loaded != _name)
            LogError($"{loaded} was loaded, but {_name} was expected");
        if (!Active.Remove(this))
            LogError($"{_name} command was already deactivated!");
    }

    private void NotifyCompleteOnSceneReady() => NotifySuccess();

    /// <summary>In order of the requests.</summary>
    private sealed class Registry : Singleton<Registry>
    {
        public List<LoadLocationCommand> Commands { get; } = [];
    }
}
