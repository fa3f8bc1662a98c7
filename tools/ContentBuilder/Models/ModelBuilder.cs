using System.Globalization;
using System.Numerics;
using Engine;

namespace ContentBuilder.Models;

/// <summary>
/// Makes a 3D model of a few lines, each a part with its colour. Sizes are in pixels, y is up and z leads to the eye. <code>
/// lathe post #8a5a34 0 0,0 5,0 4,80 0,86      # turned around its axis: how high it stands, then radius and height from below
/// box   wing #e85a6a 12,30,2 0,20,0 0,25,0    # its size, the place of its middle, and how it is turned, in degrees
/// sheet sail #ffc84a,#ef5d74 2 0,0 0,30 18,18 # flat, one of each colour around the middle: how far in front, and its corners with the clock
/// </code>
/// Lines whose part has been named before belong to the same part.
/// </summary>
public static class ModelBuilder
{
    private const int Sides = 20;

    public static void Build(string file, Stream output)
    {
        var parts = new OrderedDictionary<string, List<ModelPiece>>();
        int number = 0;
        foreach (string line in File.ReadLines(file))
        {
            number++;
            string[] words = line.Split(" #  ")[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0] == "#")
                continue;
            try
            {
                if (!parts.TryGetValue(words[1], out var shapes))
                    parts.Add(words[1], shapes = []);
                string[] colors = words[2].Split(',');
                for (int i = 0; i < colors.Length; i++)
                {
                    shapes.Add(new ModelPiece(Color.Parse(colors[i]), TurnOver(words[0] switch
                    {
                        "lathe" => Turn(Number(words[3]), [.. words[4..].Select(Numbers)]),
                        "box" => Box(Vector(words[3]), Vector(words[4]), words.Length > 5 ? Vector(words[5]) : Vector3.Zero),
                        "sheet" => Cut(Number(words[3]), MathF.Tau * i / colors.Length, [.. words[4..].Select(Numbers)]),
                        _ => throw new FormatException($"There is no shape \"{words[0]}\"."),
                    })));
                }
            }
            catch (Exception e) when (e is FormatException or IndexOutOfRangeException)
            {
                throw new ContentError(file, number, e is FormatException ? e.Message : "The line is too short.");
            }
        }
        ModelPart.Write(output, [.. parts.Select(static part => new ModelPart(part.Key, part.Value))]);
    }

    /// <summary>The world's z leads away from the eye.</summary>
    private static Vector3[] TurnOver(List<Vector3> corners) => [.. corners.Select(static corner => corner with { Z = -corner.Z })];

    private static List<Vector3> Turn(float y, float[][] profile)
    {
        var corners = new List<Vector3>();
        for (int side = 0; side < Sides; side++)
        {
            for (int ring = 1; ring < profile.Length; ring++)
                AddQuad(corners, At(side, ring - 1), At(side, ring), At(side + 1, ring), At(side + 1, ring - 1));
        }
        return corners;

        Vector3 At(int side, int ring)
        {
            var (sin, cos) = MathF.SinCos(side % Sides * MathF.Tau / Sides);
            return new Vector3(profile[ring][0] * cos, y + profile[ring][1], profile[ring][0] * sin);
        }
    }

    private static List<Vector3> Box(Vector3 size, Vector3 middle, Vector3 degrees)
    {
        var corners = new List<Vector3>();
        var turn = Quaternion.CreateFromYawPitchRoll(degrees.Y * MathF.PI / 180, degrees.X * MathF.PI / 180, degrees.Z * MathF.PI / 180);
        foreach (var (out1, right, up) in ((Vector3, Vector3, Vector3)[])
            [
                (Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), (-Vector3.UnitZ, -Vector3.UnitX, Vector3.UnitY),
                (Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY),
                (Vector3.UnitY, Vector3.UnitX, -Vector3.UnitZ), (-Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ),
            ])
            AddQuad(corners, Corner(out1 - right - up), Corner(out1 + right - up), Corner(out1 + right + up), Corner(out1 - right + up));
        return corners;

        Vector3 Corner(Vector3 side) => middle + Vector3.Transform(side * size / 2, turn);
    }

    private static List<Vector3> Cut(float depth, float angle, float[][] outline)
    {
        var turn = Quaternion.CreateFromAxisAngle(-Vector3.UnitZ, angle);
        var corners = new List<Vector3>();
        for (int i = 2; i < outline.Length; i++)
            AddQuad(corners, At(0), At(i), At(i - 1), At(i - 1));
        return corners;

        Vector3 At(int corner) => Vector3.Transform(new Vector3(outline[corner][0], outline[corner][1], depth), turn);
    }

    /// <summary>Seen from outside the corners go round against the clock. What has no area is left out.</summary>
    private static void AddQuad(List<Vector3> corners, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        if (a != b && b != c && a != c)
            corners.AddRange([a, b, c]);
        if (a != c && c != d && a != d)
            corners.AddRange([a, c, d]);
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static float[] Numbers(string text) => [.. text.Split(',').Select(Number)];

    private static Vector3 Vector(string text) => Numbers(text) is [var x, var y, var z] ? new Vector3(x, y, z) : throw new FormatException($"\"{text}\" is not x,y,z.");
}
