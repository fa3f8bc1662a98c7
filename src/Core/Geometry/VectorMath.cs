using System.Numerics;

namespace Kernova.Utils.Math;

public class VectorMath
{
    /// <summary>Where two segments meet, ends included. Parallel ones never do.</summary>
    public static bool Intersection(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2, out Vector2 res)
    {
        res = Vector2.Zero;
        var r = a2 - a1;
        var s = b2 - b1;
        float d = r.X * s.Y - r.Y * s.X;
        if (d.IsApproximately(0))
            return false;
        float u = (a1.Y - b1.Y) * s.X - (a1.X - b1.X) * s.Y;
        float v = r.X * (a1.Y - b1.Y) - r.Y * (a1.X - b1.X);
        bool isOutside = d > 0 ? u < 0 || u > d || v < 0 || v > d : u > 0 || u < d || v > 0 || v < d;
        if (isOutside)
            return false;
        res = r * (u / d) + a1;
        return true;
    }

    /// <summary>
    /// Walks over all cells that a line passes, from its start to its end, and returns the first that
    /// <paramref name="ShouldStopAtPoint"/> accepts. Through a corner it looks at both cells beside it.
    /// </summary>
    /// <param name="Rounding">From a coordinate to the index of its cell.</param>
    public static Vector2IntSys? VisionLine(
        float x1, float y1, float x2, float y2, Func<int, int, bool> ShouldStopAtPoint, Func<float, int> Rounding)
    {
        if (ShouldStopAtPoint is null)
            throw new ArgumentNullException(nameof(ShouldStopAtPoint), "ShouldStopAtPoint should never be null in VectorMath.VisionLine");
        if (Rounding is null)
            throw new ArgumentNullException(nameof(Rounding), "Rounding should never be null in VectorMath.VisionLine");

        int columns = int.Abs(Rounding(x2) - Rounding(x1));
        int rows = int.Abs(Rounding(y2) - Rounding(y1));
        if (columns >= rows)
            return IterateSlightlySlopingLine(x1, y1, x2, y2, ShouldStopAtPoint, Rounding);
        var cell = IterateSlightlySlopingLine(y1, x1, y2, x2, (y, x) => ShouldStopAtPoint(x, y), Rounding);
        return cell is null ? null : new Vector2IntSys(cell.Y, cell.X);
    }

    /// <summary>The walk itself, for lines that cross at least as many columns as rows.</summary>
    public static Vector2IntSys? IterateSlightlySlopingLine(
        float x1, float y1, float x2, float y2, Func<int, int, bool> ShouldStopAtPoint, Func<float, int> Rounding)
    {
        int x = Rounding(x1), y = Rounding(y1);
        if (ShouldStopAtPoint(x, y))
            return new Vector2IntSys(x, y);
        int columns = Rounding(x2) - x, rows = Rounding(y2) - y;
        int stepX = columns < 0 ? -1 : 1, stepY = rows < 0 ? -1 : 1;

        // Distances to the next border in x and in y, both scaled by dx * dy: whichever is nearer is crossed first.
        float dx = (x2 - x1) * stepX, dy = (y2 - y1) * stepY;
        float toBorderY = dx * CellPercent(y1, Rounding, rows);
        float toBorderX = dy * CellPercent(x1, Rounding, columns);

        int columnsLeft = int.Abs(columns), rowsLeft = int.Abs(rows);
        while (columnsLeft + rowsLeft > 0)
        {
            if (columnsLeft > 0 && rowsLeft > 0 && MathF.Abs(toBorderY - toBorderX) < 1e-5f)
            {
                if (ShouldStopAtPoint(x + stepX, y))
                    return new Vector2IntSys(x + stepX, y);
                if (ShouldStopAtPoint(x, y + stepY))
                    return new Vector2IntSys(x, y + stepY);
                StepX();
                StepY();
            }
            else if (rowsLeft > 0 && (columnsLeft == 0 || toBorderX > toBorderY))
            {
                StepY();
            }
            else
            {
                StepX();
            }
            if (ShouldStopAtPoint(x, y))
                return new Vector2IntSys(x, y);
        }
        return null;

        void StepX()
        {
            x += stepX;
            toBorderX += dy;
            columnsLeft--;
        }

        void StepY()
        {
            y += stepY;
            toBorderY += dx;
            rowsLeft--;
        }
    }

    /// <summary>The part of the cell that still lies ahead.</summary>
    public static float CellPercent(float v, Func<float, int> Rounding, float sign)
    {
        float ahead = Rounding(v) - v;
        return sign >= 0 ? ahead : 1 - ahead;
    }

    public static float SafeDivide(float dx, float dy)
    {
        if (!dy.IsApproximately(0))
            return dx / dy;
        return dx > 0 ? float.PositiveInfinity : dx < 0 ? float.NegativeInfinity : 0;
    }
}
