namespace Match3.Hud;

/// <summary>Builds darkness with a hole, whose edge is soft and whose corners are round.</summary>
internal static class DarknessBuilder
{
    /// <summary>Far beyond the edges of every window.</summary>
    private const float FullSize = 4000;

    /// <summary>Along the edge of a circle.</summary>
    private const float SegmentLength = 5;

    private static readonly Color Dark = Color.White;
    private static readonly Color Clear = Color.White.WithAlpha(0);

    /// <summary>The cells around a corner that are dark.</summary>
    [Flags]
    private enum Neighbor : byte
    {
        None = 0,
        TL = 1,
        TR = 2,
        BL = 4,
        BR = 8,
    }

    public static Mesh GenerateBlackScreen()
    {
        var mesh = new MeshGenerator();
        AddRect(mesh, Rect.Around(Vector2.Zero, new Vector2(2 * FullSize)));
        return Generate(mesh);
    }

    /// <summary>Cells side by side share one hole.</summary>
    /// <param name="firstCell">Its middle.</param>
    public static Mesh GenerateCells(HashSet<IntVector2> holes, Vector2 firstCell, float size, BorderParams border)
    {
        if (holes.Count == 0)
            return GenerateBlackScreen();
        var mesh = new MeshGenerator();
        var first = new IntVector2(holes.Min(static cell => cell.x), holes.Min(static cell => cell.y));
        var last = new IntVector2(holes.Max(static cell => cell.x), holes.Max(static cell => cell.y));
        for (int x = first.x; x <= last.x + 1; x++)
        {
            for (int y = first.y; y <= last.y + 1; y++)
                AddCorner(new CornerPiece(mesh, PlaceOf(x - 0.5f, y - 0.5f), size / 2, border), GetNeighbors(x, y));
        }
        AddFrame(mesh, Rect.FromCorners(PlaceOf(first.x - 1, last.y + 1), PlaceOf(last.x + 1, first.y - 1)));
        return Generate(mesh);

        Vector2 PlaceOf(float x, float y) => firstCell + new Vector2(x, -y) * size;

        Neighbor GetNeighbors(int x, int y) =>
            IfDark(x - 1, y - 1, Neighbor.TL) | IfDark(x, y - 1, Neighbor.TR) | IfDark(x - 1, y, Neighbor.BL) | IfDark(x, y, Neighbor.BR);

        Neighbor IfDark(int x, int y, Neighbor neighbor) => holes.Contains(new(x, y)) ? Neighbor.None : neighbor;
    }

    public static Mesh GenerateCircle(Vector2 center, float outerRadius, float innerRadius)
    {
        var mesh = new MeshGenerator();
        int segments = (int)(outerRadius * MathF.Tau / SegmentLength);
        for (int i = 0; i < segments; i++)
        {
            var (from, to) = (DirectionOf(i), DirectionOf(i + 1));
            AddBand(mesh, center + outerRadius * from, center + outerRadius * to, center + innerRadius * from, center + innerRadius * to);
            AddQuad(mesh, center + outerRadius * from, center + outerRadius * to, center + FullSize * to, center + FullSize * from);
        }
        return Generate(mesh);

        Vector2 DirectionOf(int segment)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * segment / segments);
            return new Vector2(cos, sin);
        }
    }

    /// <param name="border">In the same units as the rectangle.</param>
    public static Mesh GenerateRect(Rect hole, BorderParams border)
    {
        var mesh = new MeshGenerator();
        hole = hole.Grow(border.Shift);
        AddFrame(mesh, hole);
        Vector2[] corners = [hole.Min, new(hole.X, hole.Top), hole.Max, new(hole.Right, hole.Y)];
        var (radius, weight) = (border.Radius, border.Weight);
        for (int i = 0; i < corners.Length; i++)
        {
            var (corner, next) = (corners[i], corners[(i + 1) % corners.Length]);
            float angle = 180 - 90 * i;
            var dark = GetArc(new Vector2(-radius), radius, border.RadiusPoints);
            var clear = GetArc(new Vector2(-radius), radius - weight, border.RadiusPoints);
            for (int k = 1; k < dark.Length; k++)
            {
                var (from, to) = (corner + Turn(dark[k - 1], angle), corner + Turn(dark[k], angle));
                AddTriangle(mesh, corner, from, to);
                AddBand(mesh, from, to, corner + Turn(clear[k - 1], angle), corner + Turn(clear[k], angle));
            }
            AddBand(mesh, corner + Turn(new Vector2(0, -radius), angle), next + Turn(new Vector2(0, radius), angle),
                corner + Turn(new Vector2(-weight, -radius), angle), next + Turn(new Vector2(-weight, radius), angle));
        }
        return Generate(mesh);
    }

    /// <summary>Each piece is drawn once and turned.</summary>
    private static void AddCorner(CornerPiece piece, Neighbor dark)
    {
        const Neighbor All = Neighbor.TL | Neighbor.TR | Neighbor.BL | Neighbor.BR;
        switch (dark)
        {
            case All: piece.AddWhole(); break;
            case Neighbor.BL: piece.AddOuterAngle(0); break;
            case Neighbor.BR: piece.AddOuterAngle(90); break;
            case Neighbor.TR: piece.AddOuterAngle(180); break;
            case Neighbor.TL: piece.AddOuterAngle(270); break;
            case Neighbor.BL | Neighbor.BR: piece.AddSideWithBorder(0); break;
            case Neighbor.TR | Neighbor.BR: piece.AddSideWithBorder(90); break;
            case Neighbor.TL | Neighbor.TR: piece.AddSideWithBorder(180); break;
            case Neighbor.TL | Neighbor.BL: piece.AddSideWithBorder(270); break;
            case All & ~Neighbor.BL: piece.AddInnerAngle(0); break;
            case All & ~Neighbor.BR: piece.AddInnerAngle(90); break;
            case All & ~Neighbor.TR: piece.AddInnerAngle(180); break;
            case All & ~Neighbor.TL: piece.AddInnerAngle(270); break;
            case Neighbor.TL | Neighbor.BR: piece.AddDoubleInnerAngle(0); break;
            case Neighbor.TR | Neighbor.BL: piece.AddDoubleInnerAngle(90); break;
        }
    }

    private static Mesh Generate(MeshGenerator mesh) => mesh.Generate(MeshGenerationParams.UseNormals | MeshGenerationParams.UseColors);

    /// <summary>All that lies around a rectangle.</summary>
    private static void AddFrame(MeshGenerator mesh, Rect room)
    {
        AddRect(mesh, Rect.FromCorners(new(-FullSize, room.Top), new(FullSize, FullSize)));
        AddRect(mesh, Rect.FromCorners(new(-FullSize, -FullSize), new(FullSize, room.Y)));
        AddRect(mesh, Rect.FromCorners(new(-FullSize, room.Y), new(room.X, room.Top)));
        AddRect(mesh, Rect.FromCorners(new(room.Right, room.Y), new(FullSize, room.Top)));
    }

    private static void AddRect(MeshGenerator mesh, Rect rect) => AddQuad(mesh, new(rect.X, rect.Top), rect.Max, new(rect.Right, rect.Y), rect.Min);

    private static void AddQuad(MeshGenerator mesh, Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        mesh.AddQuad(new Vector3(a, 0), new Vector3(b, 0), new Vector3(c, 0), new Vector3(d, 0));

    private static void AddTriangle(MeshGenerator mesh, Vector2 a, Vector2 b, Vector2 c) =>
        mesh.AddTriangle(new Vector3(a, 0), new Vector3(b, 0), new Vector3(c, 0));

    private static void AddBand(MeshGenerator mesh, Vector2 darkFrom, Vector2 darkTo, Vector2 clearFrom, Vector2 clearTo) =>
        mesh.AddColoredQuad(new Vector3(darkFrom, 0), new Vector3(darkTo, 0), new Vector3(clearTo, 0), new Vector3(clearFrom, 0), [Dark, Dark, Clear, Clear]);

    /// <param name="angle">In degrees, against the clock.</param>
    private static Vector2 Turn(Vector2 point, float angle) => Vector2.Transform(point, Matrix3x2.CreateRotation(float.DegreesToRadians(angle)));

    /// <summary>A quarter of a circle, from its right to its top.</summary>
    private static Vector2[] GetArc(Vector2 center, float radius, int points) => [.. Enumerable.Range(0, points).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(MathF.PI / 2 * i / (points - 1));
        return center + radius * new Vector2(cos, sin);
    })];

    /// <summary>What lies around a corner of four cells: a quarter of each. Lengths are halves of a cell.</summary>
    private readonly record struct CornerPiece(MeshGenerator Mesh, Vector2 Place, float Size, BorderParams Border)
    {
        private float DarkEdge => Border.Shift;

        private float ClearEdge => Border.Shift + Border.Weight;

        public void AddWhole() => AddRect(Mesh, Rect.Around(Place, new Vector2(2 * Size)));

        /// <summary>The lower half is dark.</summary>
        public void AddSideWithBorder(float angle)
        {
            Quad(angle, new(-1, DarkEdge), new(1, DarkEdge), new(1, -1), new(-1, -1));
            Band(angle, new(-1, DarkEdge), new(1, DarkEdge), new(-1, ClearEdge), new(1, ClearEdge));
        }

        /// <summary>Only the lower left quarter is dark.</summary>
        public void AddOuterAngle(float angle)
        {
            var center = new Vector2(DarkEdge - Border.Radius);
            var dark = GetLine(DarkEdge, center, Border.Radius);
            AddEdge(angle, dark, GetLine(ClearEdge, center, Border.Radius + Border.Weight));
            Fan(angle, new(-1, -1), dark);
        }

        /// <summary>Only the lower left quarter is clear.</summary>
        public void AddInnerAngle(float angle)
        {
            var dark = AddHole(angle);
            Fan(angle, new(1, 1), [new(1, -1), .. dark, new(-1, 1)]);
        }

        /// <summary>The lower left and the upper right quarter are clear.</summary>
        public void AddDoubleInnerAngle(float angle)
        {
            var dark = AddHole(angle);
            AddHole(angle + 180);
            int last = dark.Length - 1;
            for (int i = 0; i < last; i++)
                Quad(angle, dark[i], dark[i + 1], -dark[last - i - 1], -dark[last - i]);
            Triangle(angle, new(1, -1), dark[0], -dark[last]);
            Triangle(angle, new(-1, 1), dark[last], -dark[0]);
        }

        /// <returns>The dark side of its edge.</returns>
        private Vector2[] AddHole(float angle)
        {
            var center = new Vector2(-ClearEdge - Border.Radius);
            var dark = GetLine(-DarkEdge, center, Border.Radius + Border.Weight);
            AddEdge(angle, dark, GetLine(-ClearEdge, center, Border.Radius));
            return dark;
        }

        /// <summary>From the lower end of the piece up, round the corner, and to its left end.</summary>
        private Vector2[] GetLine(float edge, Vector2 center, float radius) => [new(edge, -1), .. GetArc(center, radius, Border.RadiusPoints), new(-1, edge)];

        private void AddEdge(float angle, Vector2[] dark, Vector2[] clear)
        {
            for (int i = 1; i < dark.Length; i++)
                Band(angle, dark[i - 1], dark[i], clear[i - 1], clear[i]);
        }

        private void Fan(float angle, Vector2 corner, Vector2[] line)
        {
            for (int i = 1; i < line.Length; i++)
                Triangle(angle, corner, line[i - 1], line[i]);
        }

        private void Triangle(float angle, Vector2 a, Vector2 b, Vector2 c) => AddTriangle(Mesh, At(angle, a), At(angle, b), At(angle, c));

        private void Quad(float angle, Vector2 a, Vector2 b, Vector2 c, Vector2 d) => AddQuad(Mesh, At(angle, a), At(angle, b), At(angle, c), At(angle, d));

        private void Band(float angle, Vector2 darkFrom, Vector2 darkTo, Vector2 clearFrom, Vector2 clearTo) =>
            AddBand(Mesh, At(angle, darkFrom), At(angle, darkTo), At(angle, clearFrom), At(angle, clearTo));

        private Vector2 At(float angle, Vector2 point) => Place + Turn(point, angle) * Size;
    }
}
