namespace LevelEditor;

/// <summary>Makes pictures of boards.</summary>
public sealed class BoardPainter(BoardView view, BordersView borders, BoardCamera camera)
{
    /// <summary>The edited board as a PNG file.</summary>
    public byte[] Paint()
    {
        var picture = TakePicture();
        return Png.Encode(picture.ReadPixels(), picture.Width, picture.Height);
    }

    /// <param name="edited">Shows again afterwards.</param>
    public Sprite Paint(Board board, Board edited)
    {
        view.Show(board);
        var picture = TakePicture();
        view.Show(edited);
        return picture.Sprite;
    }

    /// <summary>Of the level alone, without what helps to draw it.</summary>
    private RenderImage TakePicture()
    {
        bool hadBorders = borders.Owner.Active;
        (borders.Owner.Active, view.AreMarksShown) = (false, false);
        var picture = camera.TakePicture();
        (borders.Owner.Active, view.AreMarksShown) = (hadBorders, true);
        return picture;
    }
}
