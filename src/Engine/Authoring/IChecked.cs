namespace Engine;

/// <summary>A component or record that can tell what is wrong in its file before the game ever runs. The build asks it.</summary>
public interface IChecked
{
    IEnumerable<string> FindFaults();
}
