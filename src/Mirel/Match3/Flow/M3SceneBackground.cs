namespace Match3;

/// <summary>Stands behind the board: one of the pictures that the place has for it, as large as the view, and what moves in it.</summary>
public sealed class M3SceneBackground : Component
{
    private const string BACK_PATH = "m3backgrounds/scene/";
    private const string MovingParts = "match3/skies/";

    [Authored] private SpriteRenderer _backSprite;
    [Authored] private Camera _m3Camera;

    protected override void OnCreated() => UIBorder.OnAspectChanged += FitMainSpriteToScreen;

    protected override void OnEnabled()
    {
        if (!ObjectScene.IsLocationActive())
        {
            FitMainSpriteToScreen();
            return;
        }
        if (Choose(ObjectScene.GetCurrentLocationName()) is { } name)
            ImageLoader.Instance.SetSpriteToSpriteRenderer(_backSprite, new TokenLibObject(BACK_PATH + name, ""), (error, _) => OnLoaded(error, name));
        else
            OnLoaded("Background for scene is not set.");
    }

    protected override void OnDestroyed() => UIBorder.OnAspectChanged -= FitMainSpriteToScreen;

    private static string? Choose(string location) =>
        ConfigManager.GetConfig<ConfigMatch3Backgrounds>(ConfigMatch3Backgrounds.CONFIG_PATH)?.HousesBackgrounds?.GetValueOrDefault(location) is { Length: > 0 } names
            ? names[Random.Shared.Next(names.Length)]
            : null;

    private void OnLoaded(string error, string? name = null)
    {
        if (IsDestroyed)
            return;
        FitMainSpriteToScreen();
        if (error.Length > 0)
            Log.Error("Cannot set background. " + error);
        else if (name is not null)
            Assets.Get<SceneObject>(MovingParts + name)?.Copy(_backSprite.Owner);
    }

    private void FitMainSpriteToScreen()
    {
        if (_backSprite.Sprite is not { } sprite)
            return;
        var (size, height) = (sprite.Frame.Size, _m3Camera.HalfHeight * 2);
        _backSprite.Owner.Position = _m3Camera.Owner.Position with { Z = _backSprite.Owner.Position.Z };
        _backSprite.Owner.LocalScale = new Vector3(MathF.Max(height / size.Y, height * _m3Camera.Aspect / size.X));
    }
}
