/*
 * Turns the keys of a script's JSON object into operations. The JSON reader calls the setter of
 * the property whose key it meets, and every setter here only hands its value on to the inherited
 * Set. So this class stores nothing itself, and values arrive in the order of the keys in the
 * text. The properties have no getter, so they can't be read back or written out as JSON. T is the
 * deriving class itself, passed on to the base.
 */
using GameCore.Scripting.Conditions;
using GameCore.Scripting.Instructions;

namespace GameCore.Scripting;

/// <summary>
/// The words of the script language: each key makes the condition or instruction of its property's type. A game derives its own
/// kind of nodes, adds words and declares known ones anew (<c>new</c>) with classes of its own.
/// </summary>
public abstract class OperationsAgregator<T> : AbstractMultiOperation<T> where T : OperationsAgregator<T>
{
    /// <summary>
    /// The property's type decides which class the reader builds, and its name is the key: renaming
    /// a property breaks the scripts that use the word, unless the attribute keeps the old key.
    /// </summary>
    [JsonProperty]
    public RunningCondition Running { set => Set(value); }

    [JsonProperty]
    public AfterCondition After { set => Set(value); }

    [JsonProperty]
    public BeforeCondition Before { set => Set(value); }

    [JsonProperty]
    public UseCondition Use { set => Set(value); }

    [JsonProperty]
    public HaveCondition Have { set => Set(value); }

    /// <summary>
    /// Scripts write OrSum, not HaveSum. A class that declares this one anew must repeat the key in
    /// its own attribute to take its place.
    /// </summary>
    [JsonProperty("OrSum")]
    public HaveSumCondition HaveSum { set => Set(value); }

    [JsonProperty]
    public IfCondition If { set => Set(value); }

    [JsonProperty]
    public UnlessCondition Unless { set => Set(value); }

    [JsonProperty]
    public TimerCondition Timer { set => Set(value); }

    [JsonProperty]
    public CurrentDateCondition CurrentDate { set => Set(value); }

    [JsonProperty]
    public EventCondition Event { set => Set(value); }

    [JsonProperty("AB")]
    public ABCondition Ab { set => Set(value); }

    [JsonProperty]
    public LocaleCondition Locale { set => Set(value); }

    [JsonProperty]
    public AnswerCondition Answer { set => Set(value); }

    [JsonProperty]
    public GotoInstruction Goto { set => Set(value); }

    /// <summary>
    /// The key Set is also the name of the inherited method that the setters call, so the property
    /// is named differently. Without the attribute's key, scripts that say Set would not reach it.
    /// </summary>
    [JsonProperty("Set")]
    public SetInstruction SetInst { set => Set(value); }

    [JsonProperty]
    public ChangeInstruction Change { set => Set(value); }

    [JsonProperty]
    public ComixInstruction Comix { set => Set(value); }

    [JsonProperty]
    public CreateInstruction Create { set => Set(value); }

    [JsonProperty]
    public DialogInstruction Dialog { set => Set(value); }

    [JsonProperty]
    public DropInstruction Drop { set => Set(value); }

    [JsonProperty]
    public EndInstruction End { set => Set(value); }

    [JsonProperty]
    public IncInstruction Inc { set => Set(value); }

    [JsonProperty]
    public IncludeInstruction Include { set => Set(value); }

    [JsonProperty]
    public InteractInstruction Interact { set => Set(value); }

    [JsonProperty]
    public KillInstruction Kill { set => Set(value); }

    [JsonProperty]
    public MessageInstruction Message { set => Set(value); }

    [JsonProperty]
    public MoveInstruction Move { set => Set(value); }

    [JsonProperty]
    public NearInstruction Near { set => Set(value); }

    [JsonProperty]
    public RandomInstruction Random { set => Set(value); }

    [JsonProperty]
    public SelectInstruction Select { set => Set(value); }

    [JsonProperty]
    public SendInstruction Send { set => Set(value); }

    [JsonProperty]
    public SfxInstruction Sfx { set => Set(value); }

    [JsonProperty]
    public ShowInstruction Show { set => Set(value); }

    [JsonProperty]
    public StartInstruction Start { set => Set(value); }

    [JsonProperty]
    public SwitchMusicInstruction SwitchMusic { set => Set(value); }

    [JsonProperty]
    public TalkInstruction Talk { set => Set(value); }

    [JsonProperty]
    public TalkWindowInstruction TalkWindow { set => Set(value); }
}
