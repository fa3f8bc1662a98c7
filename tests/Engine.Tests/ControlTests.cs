using System.Numerics;

namespace EngineTests;

public sealed class ControlTests : IDisposable
{
    private readonly Game _game = new();
    private readonly SceneObject _canvas = new("Canvas");
    private readonly List<string> _seen = [];

    public ControlTests()
    {
        Screen.Resize(960, 640);
        _canvas.Add<Canvas>().Camera = new SceneObject("Camera").Add<InterfaceCamera>().Get<Camera>();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_click_bound_in_the_template_stays_when_code_clears_listeners()
    {
        var window = Make("""
            <Object name="Window" size="400 300">
              <CanvasGroup/>
              <Image name="Ok" size="100 50"><Button click="#ear.Hear"/></Image>
              <Ear id="ear"/>
            </Object>
            """);
        var ear = window.Get<Ear>()!;
        var button = window.Find("Ok")!.Get<Button>()!;
        button.Click.Add(() => _seen.Add("code"));
        Tap(0, 0);
        button.Click.Clear();
        Tap(0, 0);
        Assert.Equal((2, "code"), (ear.Heard, Seen()));

        window.Get<CanvasGroup>()!.Interactable = false;
        Tap(0, 0);
        window.Get<CanvasGroup>()!.Interactable = true;
        button.Interactable = false;
        Tap(0, 0);
        Assert.Equal(2, ear.Heard);
        Assert.True(_game.Touches.IsOverInterface());
    }

    [Fact]
    public void Values_set_from_code_are_told_only_when_they_change()
    {
        var window = Make("""
            <Object name="Window" size="400 300">
              <ToggleGroup id="group"/>
              <Image name="A" size="50 50"><Toggle isOn="true" group="#group"/></Image>
              <Image name="B" position="100 0" size="50 50"><Toggle group="#group"/></Image>
              <Image name="Slider" position="0 100" size="200 20"><Slider min="10" max="20" wholeNumbers="true"/></Image>
            </Object>
            """);
        foreach (string name in new[] { "A", "B" })
            window.Find(name)!.Get<Toggle>()!.Changed.Add(on => _seen.Add($"{name} {on}"));
        var slider = window.Find("Slider")!.Get<Slider>()!;
        slider.Changed.Add(value => _seen.Add($"{value}"));
        window.Find("A")!.Get<Toggle>()!.IsOn = true;
        Tap(0, 0);
        Assert.Equal("", Seen());
        Tap(100, 0);
        Assert.Equal("A False, B True", Seen());

        slider.Value = 3;
        slider.Value = 14.2f;
        slider.Value = 14;
        Assert.Equal("14", Seen());
        Drag(-50, 100, 20, 0);
        Assert.Equal("12, 13, 14", Seen());
    }

    [Fact]
    public void Writing_follows_the_usual_keys()
    {
        var field = Make("""
            <Image name="Field" size="300 50">
              <TextField label="#text" hint="#hint" mostCharacters="12"/>
              <Text name="Hint" id="hint" value="Write"/>
              <Text name="Text" id="text" anchor="stretch" align="Left"/>
            </Image>
            """).Get<TextField>()!;
        field.Submitted.Add(text => _seen.Add($"sent {text}"));
        Tap(0, 0);
        Assert.True(Input.TakesText);
        Write("ab😀d");
        Type(Key.Left, Key.Left, Key.Backspace);
        Write("B");
        Assert.Equal("aB😀d", field.Value);
        Assert.False(field.Hint!.Active);
        Hold(Key.LeftControl, Key.A, Key.C, Key.Right, Key.V, Key.V);
        Assert.Equal("aB😀daB😀daB", field.Value);
        Hold(Key.LeftShift, Key.Home);
        // Quick fingers: both come in one frame.
        Input.Write("x");
        Type(Key.Enter);
        Assert.Equal("sent x", Seen());
        Assert.False(Input.TakesText);

        // Whoever is sent on by it goes on writing there.
        var next = field.Owner.Copy(field.Owner.Parent).Get<TextField>()!;
        field.Submitted.Add(_ => next.Select());
        field.Select();
        Type(Key.Enter);
        Assert.Equal((false, true), (field.IsWriting, next.IsWriting));
        next.Owner.Destroy();

        // Escape ends the writing first, then goes back.
        field.Select();
        Input.Press(Key.Escape);
        _game.Step();
        Assert.Equal((false, false), (field.IsWriting, _game.Touches.WantsBack));
        Input.Press(Key.Escape);
        _game.Step();
        Assert.True(_game.Touches.WantsBack);
    }

    [Fact]
    public void An_open_drop_down_lies_over_everything_and_closes_when_touched_elsewhere()
    {
        var window = Make("""
            <Object name="Window" size="400 300">
              <Image name="Choice" size="100 20">
                <DropDown options="one;two;three" label="#label" list="#list" item="#item"/>
                <Text name="Label" id="label"/>
                <Image name="List" id="list" active="false" anchor="stretch bottom" pivot="0.5 1">
                  <Column controlsWidth="true" expandsWidth="true"/>
                  <Fitter height="true"/>
                  <Image name="Item" size="0 20" active="false"><DropDownItem id="item" label="#itemLabel"/><Text name="Label" id="itemLabel"/></Image>
                </Image>
              </Image>
              <Image name="Cover" position="0 -60" size="400 100"><Button/></Image>
            </Object>
            """);
        var choice = window.Find("Choice")!.Get<DropDown>()!;
        choice.Changed.Add(value => _seen.Add(choice.Chosen));
        window.Find("Cover")!.Get<Button>()!.Click.Add(() => _seen.Add("cover"));
        Tap(0, 0);
        _game.Step(0.3f);
        Tap(0, -60);
        Assert.Equal("three", Seen());
        Tap(0, 0);
        Tap(150, -60);
        Assert.False(choice.IsOpen);
        Assert.Equal("", Seen());
        Tap(0, -60);
        Assert.Equal("cover", Seen());
    }

    [Fact]
    public void A_list_of_any_length_lives_on_a_few_cells()
    {
        var list = MakeList("""<ListView spacing="10" padding="0 0 0 5"/>""");
        var source = new Numbers { Count = 10_000, Length = static i => i % 2 == 0 ? 40 : 90 };
        list.CellShown.Add(cell => _seen.Add($"+{cell.DataIndex}"));
        list.Source = source;
        Assert.Equal("+0, +1, +2", Seen());
        Assert.Equal(5 + 5000 * (40 + 90) + 9999 * 10, list.Content!.Size.Y);

        list.ScrollPosition = 60;
        Assert.Equal("+3", Seen());
        for (int i = 0; i < 500; i++)
        {
            list.ScrollPosition += 37;
            _game.Step();
        }
        Assert.InRange(source.Made, 4, 5);
        Assert.Equal(list.Cells.Select(static c => c.Owner.Name), list.Cells.Select(static c => $"{c.DataIndex}"));

        source.Count = 6;
        list.Reload(position: 500);
        Assert.Equal(list.End.Y, list.ScrollPosition);
        source.Count = 0;
        list.Reload();
        Assert.Empty(list.Cells);
    }

    [Fact]
    public void A_list_goes_on_after_an_entry_that_could_not_be_shown()
    {
        var list = MakeList("<ListView/>");
        var source = new Numbers { Count = 100, Length = static _ => 100, Broken = 4 };
        list.Source = source;
        Assert.Throws<InvalidOperationException>(() => list.ScrollPosition = 300);
        source.Broken = -1;
        list.ScrollPosition = 310;
        Assert.Equal([3, 4, 5], list.Cells.Select(static cell => cell.DataIndex));
    }

    [Fact]
    public void Lists_glide_until_pressed_snap_into_place_and_pass_on_drags_across()
    {
        var outer = MakeList("<ListView/>");
        outer.Source = new Numbers { Count = 100, Length = static _ => 100 };
        Drag(0, 50, 0, 60);
        float released = outer.ScrollPosition;
        _game.Step();
        Assert.True(outer.ScrollPosition > released);
        Input.Press(At(0, 0));
        _game.Step();
        float pressed = outer.ScrollPosition;
        _game.Step();
        Assert.Equal(pressed, outer.ScrollPosition);
        Input.Release(At(0, 0));

        var inner = MakeList("""<ListView horizontal="true" vertical="false" snaps="true"/>""", outer.Content!.Owner);
        inner.Source = new Numbers { Count = 100, Length = static _ => 120 };
        inner.Snapped.Add(index => _seen.Add($"at {index}"));
        inner.Owner.Position = Vector3.Zero;
        outer.ScrollPosition = 0;
        inner.Owner.Position = Vector3.Zero;
        Drag(0, -30, -100, 0);
        for (int i = 0; i < 120; i++)
            _game.Step();
        Assert.Equal(0, outer.ScrollPosition);
        int index = int.Parse(Seen()[3..]);
        Assert.Equal(index * 120 + 60 - 100, inner.ScrollPosition, 2f);

        float across = inner.ScrollPosition;
        Drag(0, -30, 0, 40);
        Assert.Equal(across, inner.ScrollPosition);
        Assert.True(outer.ScrollPosition > 0);
    }

    [Fact]
    public void A_second_finger_takes_a_list_over_without_a_jump()
    {
        var list = MakeList("<ListView/>");
        list.Source = new Numbers { Count = 100, Length = static _ => 100 };
        Move(0, -80, 0);
        Move(1, -20, 30);
        float taken = list.ScrollPosition;
        Input.Move(At(0, 5), 0);
        _game.Step();
        Input.Release(At(0, 5), 0);
        _game.Step();
        Assert.Equal((true, taken), (list.IsDragging, list.ScrollPosition));
        Input.Move(At(0, 50), 1);
        _game.Step();
        Assert.Equal(taken + 20, list.ScrollPosition, 0.1f);
        Input.Release(At(0, 50), 1);
        _game.Step();
        Assert.False(list.IsDragging);

        void Move(int finger, float from, float to)
        {
            Input.Press(At(0, from), finger);
            _game.Step();
            for (int i = 1; i <= 4; i++)
            {
                Input.Move(At(0, from + (to - from) * i / 4), finger);
                _game.Step();
            }
        }
    }

    private SceneObject Make(string template, SceneObject? parent = null) =>
        TestPackage.Of(("it.xml", template)).Get<SceneObject>("it")!.Copy(parent ?? _canvas);

    private ListView MakeList(string list, SceneObject? parent = null) =>
        Make($"""<Image name="List" size="200 200">{list}</Image>""", parent).Get<ListView>()!;

    /// <summary>In units from the centre of the screen.</summary>
    private static Vector2 At(float x, float y) => new(480 + x, 320 + y);

    private void Tap(float x, float y)
    {
        Input.Press(At(x, y));
        _game.Step();
        Input.Release(At(x, y));
        _game.Step();
    }

    private void Drag(float x, float y, float byX, float byY)
    {
        Input.Press(At(x, y));
        _game.Step();
        for (int i = 1; i <= 4; i++)
        {
            Input.Move(At(x + byX * i / 4, y + byY * i / 4));
            _game.Step();
        }
        Input.Release(At(x + byX, y + byY));
        _game.Step();
    }

    private void Write(string text)
    {
        Input.Write(text);
        _game.Step();
    }

    private void Type(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Input.Press(key);
            Input.Release(key);
        }
        _game.Step();
    }

    private void Hold(Key held, params Key[] keys)
    {
        Input.Press(held);
        Type(keys);
        Input.Release(held);
        _game.Step();
    }

    private string Seen()
    {
        string all = string.Join(", ", _seen);
        _seen.Clear();
        return all;
    }

    private sealed class Numbers : IListSource
    {
        private readonly ListCell _template = SceneObject.CreateOriginal("Cell").Add<ListCell>();

        public int Count { get; set; }

        public required Func<int, float> Length { get; init; }

        public int Made { get; private set; }

        public int Broken { get; set; } = -1;

        public int GetNumberOfCells(ListView list) => Count;

        public float GetCellViewSize(ListView list, int dataIndex) => Length(dataIndex);

        public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
        {
            if (dataIndex == Broken)
                throw new InvalidOperationException("no");
            var cell = list.TakeCell(_template);
            Made += cell.Owner.Name == "Cell" ? 1 : 0;
            cell.Owner.Name = $"{dataIndex}";
            return cell;
        }
    }
}

internal sealed class Ear : Component
{
    public int Heard { get; private set; }

    public void Hear() => Heard++;
}
