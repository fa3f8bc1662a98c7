using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder;

/// <summary>Templates must be XML before anything else is asked of them: what uses a broken one would only add mistakes that are none.</summary>
public static class TemplateSyntax
{
    public static void Check(IEnumerable<string> templates)
    {
        ContentError[] errors = [.. templates.AsParallel().Select(FindMistake).OfType<ContentError>()];
        if (errors.Length > 0)
            throw new AggregateException(errors);
    }

    private static ContentError? FindMistake(string file)
    {
        try
        {
            XDocument.Load(file);
            return null;
        }
        catch (XmlException error)
        {
            return new ContentError(file, error.LineNumber, error.Message);
        }
    }
}
