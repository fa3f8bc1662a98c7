/*
 * Lays a coloured rhombus over each cell that the path finder's graph doesn't mark as FREE.
 * IsVisible creates or destroys the one component kept in _shown. While it lives, OnFrame asks
 * LocationPathFinder for the graph at intervals, and UpdateBlockedCells rebuilds the tiles only
 * when that graph differs from the copy in _cellMap.
 */
using Kernova.Isometry;
using Mirel.Location.Path;

namespace Mirel.Location.Dev;

/// <summary>Covers the cells on which nobody can walk: red where the place itself is in the way, violet where objects are.</summary>
public sealed class LocationBlockCells : Component
{
    private const float RefreshTime = 0.3f;

    private static readonly Color _wallColor = new(1, 0, 0, 0.5f);
    private static readonly Color _objectColor = new(0.5f, 0, 1, 0.5f);

    private static LocationBlockCells? _shown;

    private readonly Mesh _tileMesh = GenerateTileMesh();
    private CellTypes[,]? _cellMap;
    private float _timer;

    public static bool IsVisible
    {
        set
        {
            // Asks whether it is alive, not just whether it is set: an overlay destroyed elsewhere
            // counts as hidden and can be shown anew. Past this line, false means that _shown is
            // there.
            if (value == _shown.IsAlive())
                return;
            if (value)
                _shown = Game.Current.Scenes.Keep<LocationBlockCells>(nameof(LocationBlockCells));
            else
                _shown!.Owner.Destroy();
        }
    }

    protected override void OnFrame()
    {
        _timer -= Time.RealDelta;
        if (_timer >= 0)
            return;
        _timer = RefreshTime;
        if (LocationController.Current is not null)
            UpdateBlockedCells(LocationPathFinder.FillGraph());
    }

    private static Mesh GenerateTileMesh()
    {
        var (halfWidth, halfHeight) = (Iso.CellX / 2, Iso.CellY / 2);
        var generator = new MeshGenerator();
        generator.AddQuad(new Vector3(halfWidth, 0, 0), new Vector3(0, halfHeight, 0), new Vector3(-halfWidth, 0, 0), new Vector3(0, -halfHeight, 0));
        return generator.Generate(MeshGenerationParams.Default);
    }

    private void UpdateBlockedCells(CellTypes[,] graph)
    {
        if (IsEqual(graph, _cellMap))
            return;
        // Later calls compare with this copy; a mere reference would equal itself if the same
        // array were filled again, and changes would go unseen.
        _cellMap = (CellTypes[,])graph.Clone();
        Owner.DestroyChildren();
        for (int x = 0; x < graph.GetLength(0); x++)
        {
            for (int y = 0; y < graph.GetLength(1); y++)
            {
                if (graph[x, y] != CellTypes.FREE)
                    CreateTile(x, y, graph[x, y] == CellTypes.HARD_BLOCK ? _wallColor : _objectColor);
            }
        }
    }

    /// <summary>
    /// The first dimension is compared too, since 2 by 3 and 3 by 2 cells both flatten to six
    /// values.
    /// </summary>
    private static bool IsEqual(CellTypes[,] graph, CellTypes[,]? other) =>
        other is not null && graph.GetLength(0) == other.GetLength(0) && graph.Cast<CellTypes>().SequenceEqual(other.Cast<CellTypes>());

    private void CreateTile(int x, int y, Color color)
    {
        var marker = new SceneObject($"CellMarker_{x}_{y}", Owner) { LocalPosition = new Vector3(Iso.FromLocationToWorld(new Vector2(x, y)) - new Vector2(0, Iso.CellY / 2), 0) };
        var renderer = marker.Add<MeshRenderer>();
        (renderer.Shape, renderer.Color, renderer.SortingLayer, renderer.CatchesTouches) = (_tileMesh, color, "Effect", false);
    }
}
