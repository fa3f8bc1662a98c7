namespace Match3;

// A component class names its contexts with these.
public sealed class BackItemsAttribute() : ContextAttribute("BackItems");

public sealed class BoardAttribute() : ContextAttribute("Board");

public sealed class CellStatesAttribute() : ContextAttribute("CellStates");

public sealed class FrontItemsAttribute() : ContextAttribute("FrontItems");

public sealed class InputAttribute() : ContextAttribute("Input");

public sealed class ItemsAttribute() : ContextAttribute("Items");

public sealed class ItemStatesAttribute() : ContextAttribute("ItemStates");

public sealed class ListenersAttribute() : ContextAttribute("Listeners");

public sealed class ReactionsAttribute() : ContextAttribute("Reactions");

public sealed class RecordingAttribute() : ContextAttribute("Recording");

public sealed class StateAttribute() : ContextAttribute("State");
