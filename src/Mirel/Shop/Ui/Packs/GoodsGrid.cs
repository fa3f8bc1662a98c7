using NewUISystem.Items;

namespace UI;

/// <summary>What is in a pack or a chest. There is room for two rows; more of them are shown smaller.</summary>
public sealed class GoodsGrid : Grid
{
    private const float Rows = 2;

    private readonly List<RewardImageItem> _cells = [];

    /// <summary>Copied for each thing, and never shown itself.</summary>
    [Authored] private RewardImageItem _pattern;

    /// <param name="fill">Puts a thing into its cell.</param>
    public void Show<T>(IReadOnlyList<T> goods, Action<RewardImageItem, T> fill)
    {
        while (_cells.Count < goods.Count)
            _cells.Add(_pattern.Copy(Owner));
        for (int i = 0; i < _cells.Count; i++)
        {
            _cells[i].SetActive(i < goods.Count);
            if (i < goods.Count)
                fill(_cells[i], goods[i]);
        }
        Owner.LocalScale = Vector3.One * MathF.Min(1, Rows / MathF.Ceiling(int.Max(1, goods.Count) / (float)PerLine));
    }
}
