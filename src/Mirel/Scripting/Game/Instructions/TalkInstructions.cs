/*
 * Lets persons speak through bubbles and clips in the place or through large talk windows, and
 * asks or tells the player something in small windows. When a step has to wait, it clears
 * AutoNotify, and a callback or timer ends it through NotifySuccess or OnChoice. Lines of the talk
 * window are gathered by TryJoin before execution, so that running the first one shows them
 * together. The talk step also owns a hold and a clip for waiting effects, which NotifyComplete
 * gives up.
 */
using GameCore.Scripting;
using GameCore.Scripting.Instructions;
using Mirel.Location.Drawables;
using UI.Setup.Choice;

namespace Scripts.Scripting;

/// <summary>Somebody in the place says something, or shows with a clip over the head how it feels.</summary>
public sealed class TalkMirelsInstruction : TalkInstruction, IAssetsConsumer
{
    /// <summary>In seconds.</summary>
    private const float HurriedEffect = 0.099f;

    private readonly ScriptHold _hold;
    /// <summary>
    /// Set for an effect that the script waits for. Other clips aren't kept here, since they are
    /// destroyed when they stop or fail to load.
    /// </summary>
    private FigureClip? _effectObject;

    public TalkMirelsInstruction() => _hold = new ScriptHold(this);

    public IEnumerable<AssetInfo> GetUsedAssets() =>
        Effect?.GetValue() is { Length: > 0 } effect && JConfigTalkEffects.GetTokenFor(effect)?.BundleName is { Length: > 0 } bundle
            ? [new AssetInfo(bundle, AssetType.AnimationBundle)]
            : [];

    public override void ExecInstruction()
    {
        AutoNotify = true;
        // The first object that the filter finds is the speaker. If there is none, or dialogs are
        // skipped, AutoNotify stays true and nothing is shown.
        if (InterfaceNeighbours.Debug.AreDialogsSkipped || GetFilteredObjects() is not [LocationObjectScriptingAdapter { Object: var speaker }, ..])
            return;
        AutoNotify = false;
        // A missing Async counts as waiting; only an explicit true lets the script go on.
        bool waits = Async != true;
        if (waits)
        {
            ObjectScene.CurrentLocation?.Avatar.AbortMovement();
            LocationNeighbours.Bubbles.ClearTalks(speaker);
        }
        // An effect goes before a text: with both set, only the clip is shown.
        if (Effect?.GetValue() is { Length: > 0 } effect)
        {
            PlayEffect(speaker, JConfigTalkEffects.GetTokenFor(effect), waits);
        }
        else if (Text?.GetValue() is not { Length: > 0 } text)
        {
            LogError("Unknown type of 'talk' instruction:", this);
            NotifySuccess();
        }
        else if (waits)
        {
            InterfaceController.Instance.UIQueue.Add(new CutsceneBubbleData(text, null, speaker), OnSaid);
        }
        else
        {
            // Whoever is tapped again answers at once.
            if (IsUsed)
                LocationNeighbours.Bubbles.ClearTalks(speaker);
            // Needs Time to be set, which the waiting branch above doesn't use.
            LocationNeighbours.Bubbles.Say(speaker, text, Time!.Value);
            NotifySuccess();
        }
    }

    public override void NotifyComplete()
    {
        // The field isn't cleared after a run, so it may still point to a clip destroyed earlier;
        // Alive() is there to pass over such a one.
        _effectObject.Alive()?.Owner.Destroy();
        _hold.Release();
        base.NotifyComplete();
    }

    private void OnSaid(string? answer)
    {
        if (Executing)
            NotifySuccess();
    }

    private void PlayEffect(LocationObject speaker, JConfigTalkEffects.TalkEffectToken? effect, bool waits)
    {
        // Without a bundle to load or a scene object to carry the clip there is nothing to wait
        // for, so the step ends at once.
        if (effect?.BundleName is not { Length: > 0 } bundle || speaker.SceneObject is not { } view)
        {
            NotifySuccess();
            return;
        }
        var clip = FigureClip.Create(bundle, view, loops: false, material: null);
        clip.Owner.Position = speaker.GetBubblePosition() + new Vector3((Vector2)effect.PositionOffset, 0);
        if (waits)
        {
            _hold.Take(Context);
            // Has to be set before LoadClip, because WatchEffect reads the clip from this field.
            _effectObject = clip;
            int run = RunNumber;
            // The clip may be gone by the time loading ends, which then counts as a failed load.
            // The speaker's position is also read only at that moment.
            clip.LoadClip(bundle, isLoaded => WatchEffect(run, isLoaded && clip.IsAlive(), view.Position));
        }
        else
        {
            clip.Stopped += clip.Owner.Destroy;
            clip.LoadClip(bundle, isLoaded =>
            {
                if (isLoaded)
                    Start(clip);
                else
                    clip.Alive()?.Owner.Destroy();
            });
            // Comes without waiting for the load; the clip then starts and goes away by itself.
            NotifySuccess();
        }
    }

    private void WatchEffect(int run, bool isLoaded, Vector3 place)
    {
        // Checked before the result of loading, so that a failure from an earlier run can't end
        // the present one.
        if (run != RunNumber || !Executing)
            return;
        if (!isLoaded)
        {
            NotifySuccess();
            return;
        }
        Start(_effectObject!);
        CameraController.Instance?.MoveCameraTo(new Vector2(place.X, place.Y), allowInteraction: false, onFinished: null, seconds: -1);
        // A timer ends the effect, not the clip's Stopped event. Duration is read only now that
        // the clip is loaded.
        Loom.QueueOnMainThread(EndEffect(run, InterfaceNeighbours.Debug.IsWorldHurried ? HurriedEffect : _effectObject!.Duration));
    }

    private static void Start(FigureClip clip)
    {
        clip.Owner.Active = true;
        clip.Play(phase: 0);
    }

    private IEnumerator<Wait> EndEffect(int run, float seconds)
    {
        yield return Wait.Seconds(seconds);
        if (run == RunNumber && Executing)
            NotifySuccess();
    }
}

/// <summary>
/// A talk of persons, shown large. Lines that follow each other in a case become one talk; a line with answers stands for
/// itself.
/// </summary>
public sealed class TalkWindowMirelsInstruction : TalkWindowInstruction, IJoinable
{
    /// <summary>
    /// Empty while the line stands alone. After joining it holds this line first, then the others
    /// in order.
    /// </summary>
    private readonly CutsceneDialogDataQueue _messages = [];

    private bool HasAnswers => Answers is { Count: > 0 };

    public IJoinable GetJointContent() => this;

    public bool TryJoin(IJoinable joint)
    {
        // Answers on either side forbid joining, because OnChoice of this instruction knows only
        // its own answers.
        if (joint.GetJointContent() is not TalkWindowMirelsInstruction next || HasAnswers || next.HasAnswers)
            return false;
        // The first join also adds this line: A joined by B gives A, B, and C then makes it A, B,
        // C.
        if (_messages.IsEmpty())
            _messages.Add(this);
        _messages.Add(next);
        return true;
    }

    public override void ExecInstruction()
    {
        AutoNotify = !HasAnswers;
        if (InterfaceNeighbours.Debug.AreDialogsSkipped)
        {
            _messages.Clear();
            // A skipped question still needs a result, so the first answer is taken. Lines without
            // answers end through AutoNotify.
            if (HasAnswers)
                OnChoice(Answers![0].Key);
            return;
        }
        AutoNotify = false;
        if (_messages.IsEmpty())
            _messages.Add(this);
        // Copied before the clearing, so the loop keeps its lines while later joining starts from
        // an empty queue.
        AbstractUIInstructionData[] lines = [.. _messages];
        _messages.Clear();
        LogInfo("A talk begins:", Text?.GetValue());
        foreach (var line in lines)
            InterfaceController.Instance.UIQueue.Add(line, OnChoice);
    }

    /// <summary>Brings the pictures of all lines that it shows.</summary>
    public void PreloadResources()
    {
        // A line that wasn't joined is missing from the queue, so a temporary one is made for it
        // and the field stays empty.
        var lines = _messages;
        if (lines.IsEmpty())
            lines = new CutsceneDialogDataQueue { this };
        foreach (var image in lines.GetImagesToPreload().Where(static image => image.HasIcon))
            ImageLoader.Instance.QueueImageToLoad(image, loadToMemory: true);
    }

    /// <param name="answerKey">Null for a player who has skipped the question: then the first answer counts.</param>
    public override void OnChoice(string? answerKey)
    {
        // With the answers "a" and "b", a null key acts as "a" but is tracked as "skip". Lines
        // without answers aren't tracked.
        base.OnChoice(answerKey ?? Answers?.FirstOrDefault()?.Key);
        if (HasAnswers)
            new TrackChoiceCommand(Text?.GetValue(), answerKey ?? "skip").Execute();
    }

    protected override string GetPersonIconPath(string person) => TokenLibObject.GetPath(CutsceneDialogDataQueue.DEFAULT_SWF, person);

    protected override IEnumerable<AssetInfo> GetImplUsedAssets()
    {
        if (CutsceneDialogDataQueue.GetJsonToken(Metadata, CutsceneDialogDataQueue.SLIDE_META_KEY) is { Length: > 0 } slide)
            yield return new AssetInfo("slides/" + slide, AssetType.Icon);
        if (CutsceneDialogDataQueue.GetJsonToken(Metadata, CutsceneDialogDataQueue.BACK_META_KEY) is { Length: > 0 } background)
            yield return new AssetInfo("backgrounds/" + background, AssetType.Icon);
    }
}

/// <summary>Asks the player something in a window of its own; without answers, yes or no.</summary>
public sealed class DialogMirelsInstruction : DialogInstruction
{
    public override void ExecInstruction()
    {
        AutoNotify = false;
        string question = Text?.GetValue() ?? "";
        // Own answers need a key that OnChoice can give back; a missing key or text becomes an
        // empty string.
        InterfaceController.Instance.ShowWindow(Answers is { Count: > 0 } answers
            ? CustomChoice.Create(
                Title, question, CutsceneDialogDataQueue.GetJsonToken(Metadata, CutsceneDialogDataQueue.BACK_META_KEY) ?? "",
                answers.ConvertAll(static answer => new AnswerData(answer.Key ?? "", answer.Text ?? "", answer.Color)), OnChoice)
            : SimpleChoice.CreateYesNO(Title, question, OnChoice));
    }

    public override void OnChoice(string? answerKey)
    {
        // Unlike in the talk window, a null key is passed on as it is and no first answer steps
        // in; tracking gets an empty string.
        base.OnChoice(answerKey);
        new TrackChoiceCommand(Text?.GetValue(), answerKey ?? "").Execute();
    }
}

/// <summary>Tells the player something in a small window.</summary>
public sealed class MessageMirelsInstruction : MessageInstruction
{
    public override void ExecInstruction()
    {
        // The script waits until the window's callback calls NotifySuccess, whatever that callback
        // is given.
        AutoNotify = false;
        InterfaceController.Instance.ShowWindow(SimpleChoice.CreateYes(Title, Text ?? "", _ => NotifySuccess()));
    }
}
