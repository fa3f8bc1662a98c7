/*
 * Runs the script steps that direct the player's view, and the step that moves persons while the
 * script may wait. ExecInstruction picks the action by Mode; actions that take time clear
 * AutoNotify and end later through NotifySuccess. Their callbacks compare a remembered RunNumber
 * with the current one and check Executing, so a late callback can't end a newer run. Where a
 * ScriptHold is taken, NotifyComplete gives it back.
 */
using GameCommands.GUI;
using GameCore.Scripting;
using GameCore.Scripting.Instructions;
using Kernova.Isometry;
using Kernova.Utils.Math;
using Newtonsoft.Json.Linq;

namespace Scripts.Scripting;

/// <summary>Leads the player's eyes: to cells of the place, into the dark and back, to other scenes.</summary>
public sealed class ShowMirelsInstruction : ShowInstruction, IAssetsConsumer
{
    private const string MODE_COLLECTION_SCENE = "collection_scene";
    private const string ON = "on";
    private const string OFF = "off";

    /// <summary>What is left of the time when animations are skipped.</summary>
    private const float Haste = 0.1f;

    private readonly ScriptHold _hold;
    private readonly Queue<Vector2IntSys> _queuedCells = [];

    public ShowMirelsInstruction() => _hold = new ScriptHold(this, holdsCamera: true);

    /// <summary>"zoom" and "speed" of the camera.</summary>
    [JsonProperty]
    public JObject? Metadata { get; private set; }

    /// <summary>
    /// In a hurried world a delay of 2 seconds becomes 0.2.
    /// </summary>
    private float Seconds => SecondsDelay * (InterfaceNeighbours.Debug.IsWorldHurried ? Haste : 1);

    private string Target => NameText ?? "";

    /// <summary>
    /// Accepts an integer token only: 2 gives 2, while 1.5, a string or missing metadata gives 0.
    /// The speed in ShowNextCell may be a fraction as well.
    /// </summary>
    private float Zoom => Metadata?["zoom"] is { Type: JTokenType.Integer } size ? (float)size : 0;

    public IEnumerable<AssetInfo> GetUsedAssets() => Mode == MODE_BG_SCENE ? [new AssetInfo("backgrounds/" + Name?.GetValue(), AssetType.Icon)] : [];

    public override void ExecInstruction()
    {
        // Set anew for each run, because Block or Ending may have cleared it in an earlier one.
        AutoNotify = true;
        // Comes before the choice of mode, so a plain delay interrupts the avatar's walk too.
        ObjectScene.CurrentLocation?.Avatar.AbortMovement();
        switch (Mode)
        {
            case MODE_CAMERA:
                ShowCells();
                break;
            case MODE_DELAY:
                Block();
                // The run number is passed as an argument and so is fixed now, not when the
                // waiting begins.
                Loom.QueueOnMainThread(WaitAWhile(RunNumber));
                break;
            case MODE_FADE:
                Fade(isVisible: true);
                break;
            case MODE_UNFADE:
                Fade(isVisible: false);
                break;
            case MODE_LOCK:
                Highlight();
                break;
            case MODE_COLLECTION_SCENE:
                ShowCollectionScene();
                break;
            case MODE_BG_SCENE:
                ShowBackgroundScene();
                break;
            case MODE_NOLIGHT:
                throw new NotImplementedException("Show mode " + Mode);
            default:
                LogError("Unknown mode in show instruction:", Mode);
                break;
        }
    }

    public override void NotifyComplete()
    {
        _hold.Release();
        base.NotifyComplete();
    }

    /// <summary>
    /// Needs at least one cell in To, the first being where the camera begins. Without a camera
    /// controller the arguments aren't evaluated and To isn't touched.
    /// </summary>
    internal override void SetScene() => CameraController.Instance?.BeginAt(Iso.FromLocationToWorld(new Vector2IntSys(To![0].X, To[0].Y)), Zoom);

    private void Block()
    {
        AutoNotify = false;
        _hold.Take(Context);
    }

    /// <summary>Ends this run, unless it has ended already.</summary>
    private Action Ending()
    {
        // Cleared here too, because the background scenes call Ending without Block: the script
        // waits for them but takes no hold.
        AutoNotify = false;
        // Copied into a local, since the lambda would otherwise read RunNumber only when called
        // and compare it with itself.
        int run = RunNumber;
        return () =>
        {
            if (run == RunNumber && Executing)
                NotifySuccess();
        };
    }

    private void ShowCells()
    {
        // AutoNotify is still true on this way out and on the next, so neither leaves the script
        // waiting for a camera.
        if (LocationController.Current is null)
            return;
        if (To is null && !IsUsed && !HasOwnFilter)
        {
            LogError("The camera has nothing to show:", this);
            return;
        }
        Block();
        // Removed before it is added, so that several camera steps in one context leave a single
        // handler behind.
        Context.Ended -= FindAvatar;
        Context.Ended += FindAvatar;
        _queuedCells.Clear();
        if (To is { } cells)
            cells.ForEach(cell => _queuedCells.Enqueue(new Vector2IntSys(cell.X, cell.Y)));
        else
            new LocationFilter(LocationInstance, this).GetCells(Context).ForEach(cell => _queuedCells.Enqueue(cell.Position));
        ShowNextCell();
    }

    /// <summary>Nobody has to look for the avatar when the story has ended elsewhere.</summary>
    private static void FindAvatar() => Loom.CallInNextFrame(static () =>
    {
        if (!ObjectScene.IsTellingStory)
            CameraController.Instance?.FindAvatar();
    });

    /// <summary>
    /// Works through the queue one cell per call, with the camera's callback making the next call.
    /// For two cells there are three calls, the third of which finds the queue empty and ends the
    /// step.
    /// </summary>
    private void ShowNextCell()
    {
        if (Async == true)
            _queuedCells.Clear();
        // A missing camera ends the step like an empty queue does, for no callback would come to
        // continue it.
        if (!_queuedCells.TryDequeue(out var cell) || CameraController.Instance is not { } camera)
        {
            NotifySuccess();
            return;
        }
        float speed = Metadata?["speed"] is { Type: JTokenType.Integer or JTokenType.Float } factor ? (float)factor : 1;
        int run = RunNumber;
        // Seconds is used only if Time is set and not 0; otherwise the camera is given -1.
        camera.ShowPosition(Iso.FromLocationToWorld(cell), Zoom, speed, Time is null or 0 ? -1 : Seconds, () =>
        {
            if (run == RunNumber && Executing)
                ShowNextCell();
        });
    }

    /// <summary>As long as a window is open, nobody sees the place.</summary>
    private IEnumerator<Wait> WaitAWhile(int run)
    {
        yield return Wait.Seconds(Seconds);
        // The delay runs on under an open window and only the end is put off. With a delay of 2
        // seconds and a window closed after 5, the step ends after about 5.
        while (InterfaceController.Instance.HasActiveWindows)
            yield return Wait.NextFrame;
        if (run == RunNumber && Executing)
            NotifySuccess();
    }

    private void Fade(bool isVisible)
    {
        Block();
        // Only logged: SetVisibility is called all the same, because the end of the step hangs on
        // its callback.
        if (ScreenFader.IsVisible == isVisible)
            LogInfo("ShowInstruction: fade is already turned", isVisible ? ON : OFF);
        ScreenFader.SetVisibility(isVisible, Seconds, Ending());
    }

    private void Highlight()
    {
        // Neither branch clears AutoNotify, so the script doesn't wait here. Any other target
        // changes nothing.
        if (Target == OFF)
            ScriptingNeighbours.Highlight.Hide();
        else if (Target == "hud_btn_kettle")
            ScriptingNeighbours.Highlight.ShowCauldronButton();
    }

    /// <summary>On the way to the gates and back nobody can use the place.</summary>
    private void ShowCollectionScene()
    {
        switch (State?.GetValue())
        {
            case null or "" or ON:
                Block();
                // Made before the command runs, so it carries this run's number even if the
                // command completes at once.
                var ending = Ending();
                var command = new ShowCollectionSceneCommand(Target);
                command.AddCompleteHandler(_ => ending());
                command.Execute();
                break;
            case OFF:
                Block();
                CollectionSceneController.Instance.UnloadSceneWithFading(Ending());
                break;
            case var state:
                // Block hasn't been called on this branch, so a wrong state doesn't hold up the
                // script.
                LogInfo("Invalid Collection mode state:", state);
                break;
        }
    }

    private void ShowBackgroundScene()
    {
        switch (State?.GetValue())
        {
            case ON when Target.Length > 0:
                BackgroundSceneController.LoadScene(Target, Ending());
                break;
            case ON:
                LogInfo("Empty background name!");
                break;
            case OFF:
                BackgroundSceneController.UnloadScene(Ending());
                break;
            case var state:
                LogInfo("Invalid background mode state:", state);
                break;
        }
    }
}

/// <summary>The player watches those whom the script waits for.</summary>
public sealed class MoveMirelsInstruction : MoveInstruction
{
    private readonly ScriptHold _hold;

    public MoveMirelsInstruction() => _hold = new ScriptHold(this);

    public override void ExecInstruction()
    {
        // The base call may complete the move at once or lead to another run. The hold is
        // therefore taken afterwards, and only if this same run is still waiting; taken after
        // completion, it would miss its release in NotifyComplete.
        int run = RunNumber;
        base.ExecInstruction();
        if (!AutoNotify && !Complete && Executing && run == RunNumber)
            _hold.Take(Context);
    }

    public override void NotifyComplete()
    {
        _hold.Release();
        base.NotifyComplete();
    }
}
