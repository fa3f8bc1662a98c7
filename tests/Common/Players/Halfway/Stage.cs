namespace Common;

/// <summary>How far the player has come in the story.</summary>
internal enum Stage
{
    New = 0,
    Middle = 1,
    Done = 2,
}
