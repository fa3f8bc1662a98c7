/*
 * Measures opening a window, leaving it open, and scrolling a long list. Run builds one original
 * with MakeWindow, then copies it onto the canvas and destroys the copy over and over; the last
 * copy stays open for the idle figure and is closed before Scroll starts. Frame defines what a
 * frame costs here: the step, the drawing order and the meshes.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>A window of 300 elements as the player opens and sees it, and a long list; all without a window of the system.</summary>
internal static class InterfaceBenchmark
{
    private const int Elements = 300;

    public static void Run()
    {
        using var game = new Game();
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var window = MakeWindow();
        Measure.Median(60, () => Close(game, Open(game, window, canvas)));
        SceneObject? open = null;
        var times = new double[101];
        for (int i = 0; i < times.Length; i++)
        {
            // A median of one run is just that run's time. This way Close stays outside the
            // measurement.
            times[i] = Measure.Median(1, () => open = Open(game, window, canvas));
            // The last window stays open, because the idle frames below need it.
            if (i < times.Length - 1)
                Close(game, open!);
        }
        Array.Sort(times);
        Measure.Print("interface.open", times[times.Length / 2], "ms");

        Measure.Median(500, () => Frame(game));
        Measure.Print("interface.idle", Measure.Median(1000, () => Frame(game)), "ms");
        Close(game, open!);
        Scroll(game, canvas);
    }

    private static void Scroll(Game game, SceneObject canvas)
    {
        var source = new Rows();
        var list = Assets.Get<SceneObject>("ui/list")!.Copy(canvas).Get<ListView>()!;
        list.Source = source;
        void Steps(int count)
        {
            // Each call starts from the top, so warm-up and both measurements scroll over the same
            // rows. Even 3,000 frames move only 51,000 units, while the rows are over 660,000
            // units long.
            list.ScrollPosition = 0;
            for (int i = 0; i < count; i++)
            {
                list.ScrollPosition += 17;
                Frame(game);
            }
        }
        Steps(3000);
        Measure.Print("interface.scroll", Measure.Nanoseconds(300, Steps) / 1e6, "ms/frame");
        Measure.Print("interface.scroll.alloc", Measure.AllocatedBytes(3000, Steps), "bytes/frame");
    }

    private static SceneObject MakeWindow()
    {
        var window = SceneObject.CreateOriginal("Window");
        window.Add<Column>();
        window.Area!.Size = new Vector2(400, 600);
        var row = Assets.Get<SceneObject>("gallery/row")!;
        // Counts the areas a row brings, hidden ones too, and stops at 300 or just above: rows of
        // 7 would need 43 copies and give 301.
        for (int count = 0; count < Elements; count += row.GetAllInChildren<Area>(inactive: true).Count)
            row.Copy(window);
        return window;
    }

    private static SceneObject Open(Game game, SceneObject window, SceneObject canvas)
    {
        var open = window.Copy(canvas);
        // The first frame belongs to opening, so its cost is in the figure for interface.open.
        Frame(game);
        return open;
    }

    private static void Close(Game game, SceneObject open)
    {
        open.Destroy();
        game.Step();
    }

    /// <summary>Everything but the copying to the graphics card.</summary>
    private static void Frame(Game game)
    {
        game.Step();
        game.Drawing.Order.Refresh();
        // The value is dropped; reading Mesh for each drawn graphic is the work that counts.
        foreach (ref readonly var drawn in game.Drawing.Order.All)
            _ = drawn.Graphic.Mesh;
    }

    private sealed class Rows : IListSource
    {
        private const int Count = 10_000;

        private readonly ListCell _row = Assets.Get<SceneObject>("gallery/row")!.GetOrAdd<ListCell>();
        /// <summary>
        /// Made in advance, so that turning numbers into text does not show up in the scrolling
        /// figures.
        /// </summary>
        private readonly string[] _numbers = [.. Enumerable.Range(1, Count).Select(static i => i.ToString(CultureInfo.InvariantCulture))];

        public int GetNumberOfCells(ListView list) => Count;

        public float GetCellViewSize(ListView list, int dataIndex) => dataIndex % 3 == 0 ? 80 : 60;

        public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
        {
            var cell = list.TakeCell(_row);
            // Cells are reused, so the text is set on each call. It follows dataIndex, the row in
            // the list, and row 0 shows 1.
            cell.Owner.Find("Place")!.Get<Text>()!.Value = _numbers[dataIndex];
            return cell;
        }
    }
}
