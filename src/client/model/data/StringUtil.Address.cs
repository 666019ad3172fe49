using System.Text;

namespace Client;

// Builds the address of a web page with its parameters.
public partial class StringUtil(string url)
{
    private readonly StringBuilder builder = new(url);
    private bool isFirstParamPassed = url.Contains('?');
}
