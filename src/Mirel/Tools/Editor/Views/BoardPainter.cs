using Engine;

namespace LevelEditor;

/// <summary>Makes pictures of boards.</summary>
public sealed class BoardPainter(BoardView view, BoardCamera camera)
{
    /// <summary>The edited board as a PNG file.</summary>
    public byte[] Paint()
    {
        var picture = camera.TakePicture();
        return Png.Encode(picture.ReadPixels(), picture.Width, picture.Height);
    }

    /// <param name="edited">Shows again afterwards.</param>
    public Sprite Paint(Board board, Board edited)
    {
        view.Show(board);
        var picture = camera.TakePicture();
        view.Show(edited);
        return picture.Sprite;
    }
}
