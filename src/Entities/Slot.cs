namespace Entities;

/// <summary>Holds a component or nothing. Writing to an array of these is much faster than to one of interfaces, whose elements are checked.</summary>
internal record struct Slot(IComponent? Component);
