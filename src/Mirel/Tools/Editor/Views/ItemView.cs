/*
 * Draws an element as a picture, an optional detail and an optional number. Show fills in sprites,
 * colours and places, and has to come before SortingLayer, which builds on the detail order left
 * by Show. Conflict marks and visibility change the renderers only, while the element's own colour
 * and the chosen visibility are kept in fields to return to.
 */
using Match3;

namespace LevelEditor;

/// <summary>One element on the board.</summary>
public sealed class ItemView : Component
{
    private const int Steps = 4;

    [Authored] private SpriteRenderer _picture;
    [Authored] private SpriteRenderer _detail;
    [Authored] private Text _number;

    /// <summary>
    /// The element's own colour, which comes back when the conflict mark goes.
    /// </summary>
    private Color _color = Color.White;
    private bool _isVisible = true;

    public ToolbarGroup Group { get; set; }

    public int Number
    {
        set
        {
            _number.Owner.Active = true;
            _number.Value = $"{value}";
        }
    }

    /// <summary>Greater values lie over lesser ones.</summary>
    public int SortingLayer
    {
        set
        {
            _picture.Order = value * Steps;
            // Show left 1 or -1 here, and the picture's order is added to it, so set this once
            // after each Show. For value 2 the picture gets 8, the detail 9, or 7 if behind, and
            // the number 11.
            _detail.Order += _picture.Order;
            _number.Order = _picture.Order + Steps - 1;
        }
    }

    /// <summary>
    /// Moves the item by half of the cells it has beyond one: 2 by 2 shifts it by (0.5, 0.5) to the
    /// middle of its block, and 1 by 1 stays put.
    /// </summary>
    public IntVector2 Size
    {
        // The lower left cell holds it.
        set => Owner.LocalPosition = new Vector3(value.x - 1, value.y - 1, 0) / 2;
    }

    public bool IsMarkedAsConflict
    {
        set => _picture.Color = value ? new Color(1, 0, 0, 1) : _color;
    }

    public float Alpha
    {
        set => (_picture.Alpha, _detail.Alpha) = (value, value);
    }

    public void Show(Element element, Sprite? picture)
    {
        (_picture.Sprite, _picture.Color) = (picture, _color = element.Color);
        _picture.Owner.LocalPosition = new Vector3(element.Place, 0);
        _picture.Owner.LocalAngle = element.Angle;
        if (element.Detail is not { } detail)
            return;
        (_detail.Sprite, _detail.Color) = (detail.Sprite, detail.Color);
        _detail.Owner.LocalPosition = new Vector3(detail.Place, 0);
        _detail.Owner.LocalAngle = detail.Angle;
        _detail.Order = detail.IsBehind ? -1 : 1;
    }

    /// <summary>Pictures of the level have what is hidden, too.</summary>
    public bool IsPainted { set => Draw(value || _isVisible); }

    /// <summary>
    /// Remembers the choice, so that IsPainted can show a hidden item for a picture and hide it
    /// again after.
    /// </summary>
    public void SetVisible(bool value) => Draw(_isVisible = value);

    private void Draw(bool value) => (_picture.Enabled, _detail.Enabled) = (value, value);
}
