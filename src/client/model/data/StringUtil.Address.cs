using System.Text;

namespace Client;

// Builds the address of a web page with its parameters.
public partial class StringUtil(string url)
{
    private readonly StringBuilder builder = new(url);
    private bool isFirstParamPassed = url.Contains('?');

    public char Separator
    {
        get
        {
            if (isFirstParamPassed)
                return '&';
            isFirstParamPassed = true;
            return '?';
        }
    }

    public StringUtil AddParam(string name, string? value)
    {
        if (!string.IsNullOrWhiteSpace(value))
            builder.Append(Separator).Append(name).Append('=').Append(value);
        return this;
    }

    public string Build() => builder.ToString();
}
