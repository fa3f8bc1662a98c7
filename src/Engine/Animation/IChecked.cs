namespace Engine;

/// <summary>A component that can tell what is wrong in its template before the game ever runs. The build asks it.</summary>
public interface IChecked
{
    IEnumerable<string> FindFaults();
}
