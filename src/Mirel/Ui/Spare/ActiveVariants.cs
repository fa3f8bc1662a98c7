namespace Variants;

/// <summary>Shows or hides its object.</summary>
public sealed class ActiveVariants : LayoutVariantsElementGeneric<ActiveParams, Component>;
