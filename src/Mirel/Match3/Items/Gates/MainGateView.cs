/*
 * Shows a gate's remaining locks on a lamp and plays the gate's opening. ConnectEntity picks the
 * lamp's look by colour and writes the first number; later changes come through the component
 * callbacks. InitGateBorders hands over the frame, whose shared material Dissolve then drives
 * while the gate is being destroyed.
 */
using System.Globalization;
using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>The cell with the lamp that counts the gate's locks.</summary>
public sealed class MainGateView : GateView
{
    private const string LampDeath = "sand_in";
    private const string Level = "_Level";
    private const float DissolveTime = 1;

    [Authored] private SceneObject _forceField;
    [Authored] private StateAnimator _lampAnimator;
    [Authored] private SpriteRenderer _counterBackgroundRenderer;
    [Authored] private Text _counterText;

    /// <summary>Water, nature, air, earth, fire, love.</summary>
    [Authored] private Sprite[] _counterBackgrounds = [];

    /// <summary>Of the number, in the same order.</summary>
    [Authored] private Color[] _counterOutlines = [];

    [Authored] private Material _bordersMaterialReference;

    private Material? _bordersMaterial;

    /// <summary>Where all the sand goes.</summary>
    public SceneObject ForceField => _forceField;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        // Colours count from 1 here and the arrays from 0, so colour 3 reads element 2. Both
        // arrays need an entry for each colour a gate can have.
        int color = (int)Entity!.gates.Color - 1;
        (_counterBackgroundRenderer.Sprite, _counterText.OutlineColor) = (_counterBackgrounds[color], _counterOutlines[color]);
        ShowLocks();
    }

    /// <summary>All pieces of the frame get one material, so that they dissolve together.</summary>
    public void InitGateBorders(SceneObject?[,] borders)
    {
        // A copy keeps this gate's dissolve level apart from the referenced material, and a second
        // call reuses the same copy.
        _bordersMaterial ??= _bordersMaterialReference.Copy();
        foreach (var piece in borders)
        {
            // Null places in the array are skipped, and inactive graphics are included so that
            // they match if shown later.
            foreach (var graphic in piece.Alive()?.GetAllInChildren<Graphic>(inactive: true) ?? [])
                graphic.Material = _bordersMaterial;
        }
    }

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        // Replacing any other component must neither redraw the number nor play the hit sound.
        if (current is not LivesComponent)
            return;
        ShowLocks();
        BoardSounds.Play(M3SoundEnum.ChestHit);
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        // The base call starts the sand animation of this cell too.
        base.OnEntityComponentAdded(entity, index, component);
        if (component is not DestroyingComponent)
            return;
        _lampAnimator.SetTrigger(LampDeath);
        BoardSounds.Play(M3SoundEnum.ChestDrop);
        Tween.Value(Owner, 0, 1, DissolveTime, Dissolve);
    }

    private void ShowLocks() => _counterText.Value = Entity!.lives.Value.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Does nothing when the gate was given no borders.
    /// </summary>
    private void Dissolve(float level) => _bordersMaterial?.SetFloat(Level, level);
}
