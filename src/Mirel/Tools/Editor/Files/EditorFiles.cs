/*
 * Turns the editor's objects into JSON and back. A History goes through its own Write overload,
 * which adds type names where Json.NET needs them to rebuild the commands; other objects are
 * written indented and without names. Read accepts both forms, and CommandNames decides which
 * named types it may create.
 */
using LevelEditor.Commands;
using Newtonsoft.Json.Serialization;

namespace LevelEditor;

/// <summary>How the editor's own files are written and read.</summary>
public static class EditorFiles
{
    private static readonly JsonSerializerSettings WithTypes = new() { TypeNameHandling = TypeNameHandling.Auto, SerializationBinder = new CommandNames() };

    public static string Write(History history) => JsonConvert.SerializeObject(history, WithTypes);

    public static string Write(object value) => JsonConvert.SerializeObject(value, Formatting.Indented);

    /// <exception cref="JsonException">The text is no such thing.</exception>
    public static T Read<T>(string text) => JsonConvert.DeserializeObject<T>(text, WithTypes) ?? throw new JsonSerializationException("The file is empty.");

    /// <summary>The two kinds that a file can name; it loads no others.</summary>
    private sealed class CommandNames : ISerializationBinder
    {
        private const string Assembly = "LevelEditor";

        /// <summary>
        /// A new kind of command has to be added here: BindToName would write its name unchecked,
        /// but BindToType would refuse the history on reading.
        /// </summary>
        private static readonly Type[] Known = [typeof(ChangeBoardElementsCommand), typeof(RemoveElementFromBoardData)];

        /// <summary>
        /// The exception is a JsonException, so LoadController.Load reports it as a level that
        /// can't be opened whole.
        /// </summary>
        public Type BindToType(string? assemblyName, string typeName) =>
            assemblyName == Assembly && Array.Find(Known, type => type.FullName == typeName) is { } type
                ? type
                : throw new JsonSerializationException($"The history holds a '{typeName}'.");

        public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) =>
            (assemblyName, typeName) = (Assembly, serializedType.FullName);
    }
}
