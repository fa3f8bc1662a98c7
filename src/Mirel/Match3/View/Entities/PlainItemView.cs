namespace Match3.ECS.View;

/// <summary>An item that only shows its picture.</summary>
public sealed class PlainItemView : EntityView<ItemsEntity>;
