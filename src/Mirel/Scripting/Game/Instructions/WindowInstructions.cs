/*
 * Shows full-screen pieces of the story and opens some of the game's windows. The name of a piece
 * selects a window, a queued chapter, an animation of the collection scene or a comics command,
 * and the callback given to it ends the step. Neighbouring pictures are gathered by TryJoin before
 * execution, so that the first one shows them all. A hold is taken just for the comics command,
 * and NotifyComplete releases it.
 */
using GameCore.Scripting;
using GameCore.Scripting.Instructions;
using Newtonsoft.Json.Linq;
using UI.Setup.Info;
using UI.Setup.Message;

namespace Scripts.Scripting;

/// <summary>Fills the whole screen with a part of the story. Pictures that follow each other in a case are shown together.</summary>
public sealed class ComixMirelsInstruction : ComixInstruction, IJoinable, IAssetsConsumer
{
    public const string INTRO_COMIX = "intro_mirels";
    public const string FULLSCREEN_TEXT_COMIX = "comix00";
    public const string EFFECT_SPINE_COMIX = "effect_spine";
    public const string EFFECT_PREFAB_COMIX = "effect_prefab";
    public const string PICTURE_COMIX = "comix_shot";
    public const string CHAPTER_COMIX = "chapter";

    private const string CollectionScene = "collection_scene";

    private readonly ScriptHold _hold;
    /// <summary>
    /// Empty for a single picture. After joining, this instruction's own picture comes first.
    /// </summary>
    private readonly List<string> _comixImageList = [];

    public ComixMirelsInstruction() => _hold = new ScriptHold(this);

    /// <summary>"speed" of a chapter.</summary>
    [JsonProperty]
    public JObject? Metadata { get; private set; }

    private string Kind => Name?.GetValue() ?? "";

    /// <summary>
    /// Its meaning depends on Kind: a picture's name, a bundle, or for the full-screen text a key
    /// for Localization.
    /// </summary>
    private string Content => Text ?? "";

    public IEnumerable<AssetInfo> GetUsedAssets() => Kind switch
    {
        PICTURE_COMIX => [new AssetInfo("comix_shots/" + Content, AssetType.Icon)],
        EFFECT_PREFAB_COMIX => [new AssetInfo(Content, AssetType.PrefabBundle)],
        EFFECT_SPINE_COMIX => [new AssetInfo(Content, AssetType.SpineBundle)],
        _ => [],
    };

    public IJoinable GetJointContent() => this;

    public bool TryJoin(IJoinable joint)
    {
        // Both sides must be pictures; any other kind between two pictures keeps them apart.
        if (Kind != PICTURE_COMIX || joint.GetJointContent() is not ComixMirelsInstruction { Kind: PICTURE_COMIX } next)
            return false;
        // The first join adds this picture too: A joined by B, then C, gives A, B, C.
        if (_comixImageList.Count == 0)
            _comixImageList.Add(Content);
        _comixImageList.Add(next.Content);
        return true;
    }

    public override void ExecInstruction()
    {
        // The intro shows nothing here and is the one kind that completes by itself. A new kind
        // must see to it that NotifySuccess is called, or the script keeps waiting.
        AutoNotify = Kind == INTRO_COMIX;
        switch (Kind)
        {
            case INTRO_COMIX:
                break;
            case EFFECT_SPINE_COMIX:
                Show(FullscreenSpineEffect.Create(Content, NotifySuccess));
                break;
            case EFFECT_PREFAB_COMIX:
                Show(FullscreenPrefabEffect.Create(Content, NotifySuccess));
                break;
            case FULLSCREEN_TEXT_COMIX:
                Show(Comix00.Create(Localization.String(Content), NotifySuccess));
                break;
            case PICTURE_COMIX:
                // Copied before the list is cleared, so the window keeps its pictures and later
                // joining starts afresh.
                string[] pictures = _comixImageList.Count > 0 ? [.. _comixImageList] : [Content];
                _comixImageList.Clear();
                Show(FullscreenPicture.Create(pictures, NotifySuccess));
                break;
            case CollectionScene:
                CollectionSceneController.Instance.AnimateScene(Content, NotifySuccess);
                break;
            case CHAPTER_COMIX:
                // A number token such as 2 or 1.5 is used as it is; a string or a missing entry
                // gives 1.
                float speed = Metadata?["speed"] is { Type: JTokenType.Integer or JTokenType.Float } factor ? (float)factor : 1;
                InterfaceController.Instance.UIQueue.Add(new ComixChapterData(Content, speed), _ => NotifySuccess());
                break;
            default:
                // Taken before the command starts, since its completion leads to the release in
                // NotifyComplete. For the same reason the handler is added before Execute.
                _hold.Take(Context);
                // What the game doesn't have comes from the server, or the story goes on without it.
                AbstractCommand comics = Game.Current.Scenes.CanLoad(Kind) ? new ShowComicsCommand(Kind) : new DownloadAndRunComics(Kind);
                comics.AddCompleteHandler(_ => NotifySuccess());
                comics.Execute();
                break;
        }
    }

    public override void NotifyComplete()
    {
        // Also reached by kinds that took no hold, as only the default branch above takes one.
        _hold.Release();
        base.NotifyComplete();
    }

    private static void Show(Kernova.UI.Setup.AbstractSetup setup) =>
        Assets.BuiltIn.WhenPicturesAreLoaded(() => InterfaceController.Instance.ShowWindow(setup), "story");
}

/// <summary>Opens one of the game's windows. That of a quest can name the completed one whose reward it shows.</summary>
public sealed class WindowMirelsInstruction : WindowInstruction
{
    public override void ExecInstruction()
    {
        // These two types end through the callback they are given. The others pass none on, so the
        // script goes on even if the type is unknown.
        AutoNotify = WindowType is not ("game_cycle" or "quest");
        switch (WindowType)
        {
            case "game_cycle":
                InterfaceController.Instance.ShowWindow(EnergyGameLoopInfo.Create(NotifySuccess));
                break;
            case "quest":
                // Both flags are true only if their word is among WindowParameters; without a
                // parameter list they are false.
                ScriptingNeighbours.Windows.ShowQuest(NameText, Has("show_reward"), Has("show_next"), NotifySuccess);
                break;
            case "thanks_for_test":
                ScriptingNeighbours.Windows.ShowThanksForTest();
                break;
            default:
                LogInfo("Unknown WindowType for window instruction:", WindowType);
                break;
        }
    }

    private bool Has(string parameter) => WindowParameters?.Contains(parameter) == true;
}
