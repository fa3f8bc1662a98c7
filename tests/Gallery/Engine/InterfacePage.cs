/*
 * Gives the controls of a ready-made interface template their behaviour. Fill copies the template
 * and adds this component, whose OnStart finds the controls by name and connects their events. The
 * component is also the source of both lists: they ask it for count, size and cells, and it tells
 * them apart by comparing with _players. PlayerRow and GemCard fill in the cells it hands out.
 */
using System.Globalization;
using System.Numerics;

namespace Gallery;

/// <summary>Every control of the interface, live. The page is the template gallery/interface; here stands what its controls do.</summary>
internal sealed class InterfacePage : Component, IListSource
{
    private const int Players = 10_000;

    private static readonly string[] Gems = ["water", "nature", "air", "earth", "fire", "love"];
    private static readonly string[] Names = ["Anna", "Ben", "Clara", "Dmitri", "Élodie", "Finn", "Greta", "Hugo", "Ida", "Jonas"];

    private PlayerRow _row = null!;
    private GemCard _card = null!;
    private ListView _players = null!;
    private Slider _life = null!;
    private Text _lifeLabel = null!;
    private Image _clock = null!;
    private int _mails = 3;

    /// <summary>
    /// A copy goes on the page, so the component and later changes don't end up in the loaded
    /// template.
    /// </summary>
    public static void Fill(Game game) => Assets.Get<SceneObject>("gallery/interface")!.Copy().Add<InterfacePage>();

    protected override void OnStart()
    {
        // The row and card templates are the loaded assets themselves, so the component may be
        // there from an earlier opening; GetOrAdd avoids a second one.
        _row = Assets.Get<SceneObject>("gallery/row")!.GetOrAdd<PlayerRow>();
        _card = Assets.Get<SceneObject>("gallery/card")!.GetOrAdd<GemCard>();
        _players = Part<ListView>("Players");
        // The templates and _players must be set before this, since the list's questions are
        // answered with them.
        _players.Source = this;
        Part<ListView>("Gems").Source = this;
        Part<ListView>("Gems").JumpTo(2);
        _life = Part<Slider>("Life");
        _lifeLabel = _life.Owner.Find("Label")!.Get<Text>()!;
        _clock = Part<Image>("Time");
        Part<Button>("Close").Click.Add(Game.Current.RequestQuit);
        Part<Button>("Play").Click.Add(Play);
        // Counts up before showing: the field starts at 3, so the first press shows 4.
        Part<Button>("Buy").Click.Add(() => Part<Text>("Count").Value = $"{++_mails}");
        Part<Toggle>("Friends").Changed.Add(on => _players.Owner.Active = on);
        Part<Toggle>("Story").Changed.Add(on => Owner.Find("Tale")!.Active = on);
        Part<Slider>("Slider").Changed.Add(value => Part<Text>("Number").Value = value.ToString(CultureInfo.CurrentCulture));
        // The greeting is rich text, so the opening bracket is removed from the name to keep typed
        // tags from being read as markup.
        Part<TextField>("Name").Changed.Add(name => Part<Text>("Greeting").Value = $"Nice to meet you, <b>{name.Replace("<", "")}</b>!");
    }

    protected override void OnFrame()
    {
        // Fills once every 6 seconds and starts over: at 9 seconds it stands at 0.5.
        _clock.FillAmount = (float)(Time.RealNow / 6 % 1);
        // Read each frame, so the label follows both dragging and the tween in Play.
        _lifeLabel.Value = $"{_life.Value:0} / 100";
    }

    public int GetNumberOfCells(ListView list) => list == _players ? Players : Gems.Length * 4;

    public float GetCellViewSize(ListView list, int dataIndex) => list == _players ? 60 : 104;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var gem = Assets.Get<Sprite>($"match3/gem-{Gems[dataIndex % Gems.Length]}")!;
        // Steps of 7 through ten names reach each name once in ten rows, because 7 and 10 share no
        // factor. Row index 1 shows number 2 and Hugo. Show sets all the varying parts, so nothing
        // is left from another row.
        return list == _players
            ? list.TakeCell(_row).Show($"{dataIndex + 1}", Names[dataIndex * 7 % Names.Length], gem)
            : list.TakeCell(_card).Show(gem);
    }

    private void Play()
    {
        float from = _life.Value;
        // Adds 20 to the value at the moment of the press, or empties the bar once it is full: 40
        // goes to 60, 100 to 0.
        Tween.Value(_life, from, from >= 100 ? 0 : from + 20, 0.5f, value => _life.Value = value).Ease(Ease.OutCubic);
    }

    /// <summary>
    /// The name must exist below the page and carry a T; the exclamation marks silence the compiler
    /// but check nothing at run time.
    /// </summary>
    private T Part<T>(string name) where T : Component => Owner.Find(name)!.Get<T>()!;
}

internal sealed class PlayerRow : ListCell
{
    /// <summary>
    /// Returns the cell itself, so that GetCellView can fill and return it in one expression.
    /// </summary>
    public PlayerRow Show(string number, string name, Sprite sprite)
    {
        Owner.Find("Place")!.Get<Text>()!.Value = number;
        Owner.Find("Label")!.Get<Text>()!.Value = name;
        Owner.Find("Picture")!.Get<Image>()!.Sprite = sprite;
        return this;
    }
}

/// <summary>Grows towards the middle of the list.</summary>
internal sealed class GemCard : ListCell
{
    public GemCard Show(Sprite sprite)
    {
        Owner.Find("Picture")!.Get<Image>()!.Sprite = sprite;
        return this;
    }

    /// <summary>
    /// Full size in the middle, shrinking with the distance to either side: 0.8 at 100, and no less
    /// than 0.7 from 150 on.
    /// </summary>
    protected override void OnPlaced(float fromMiddle) =>
        Owner.LocalScale = new Vector3(1 - MathF.Min(0.3f, MathF.Abs(fromMiddle) / 500));
}
