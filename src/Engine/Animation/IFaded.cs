namespace Engine;

/// <summary>Something that can be more or less transparent: pictures, texts, groups.</summary>
public interface IFaded
{
    float Alpha { get; set; }
}
