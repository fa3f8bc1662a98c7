namespace LevelEditor;

/// <summary>The frame of a field; it shows while the field is being written in.</summary>
public sealed class EditorFieldFrame : Image
{
    private TextField _field = null!;

    protected override void OnCreated() => _field = Owner.GetInParents<TextField>()!;

    protected override void OnFrame() => Alpha = _field.IsWriting ? 1 : 0;
}
