/*
 * Reads the text that describes wire messages into objects: messages with a tag, a request and a
 * response, and records with tagged fields. Parse goes line by line and keeps two pieces of state,
 * the message being read and a stack of open records, so that a field or a closing brace finds
 * what it belongs to. A line that fits no form or stands in the wrong place ends the reading with
 * a SchemaException that carries its index.
 */
using System.Text.RegularExpressions;

namespace Schema;

internal sealed class Field(string name, int tag, string type, bool isList, string? key, string note)
{
    public string Name { get; } = name;
    public int Tag { get; } = tag;
    public string Type { get; } = type;
    public bool IsList { get; } = isList;
    public string? Key { get; } = key;

    /// <summary>Stays as it is when a later record of the same thing is merged in.</summary>
    public bool IsKept { get; } = note == "kept";
}

internal sealed class Record(string name, string note)
{
    public string Name { get; } = name;
    public bool IsMerged { get; } = note == "merged";
    public List<Field> Fields { get; } = [];
    public List<Record> Records { get; } = [];
}

internal sealed class Message(string name, int tag, string note)
{
    public string Name { get; } = name;
    public int Tag { get; } = tag;

    /// <summary>Its answer has a class, but none is expected on the wire.</summary>
    public bool IsUnanswered { get; } = note == "unanswered";
    public bool IsPush { get; } = note == "push";
    public Record? Request { get; set; }
    public Record? Response { get; set; }
}

internal sealed class MessageFile
{
    /// <summary>
    /// A line must match one alternative from end to end. For example, "items 3 : *Item(id)" gives
    /// the field items with tag 3, a list of Item with the key id, and "Login 12 {" opens a
    /// message.
    /// </summary>
    private static readonly Regex _line =
        new(@"^(?:(?<end>\})|\.(?<record>\w+) \{(?<none>\})?|(?<part>request|response) \{(?<none>\})?|(?<message>\w+) (?<tag>\d+) \{|(?<field>\w+) (?<tag>\d+) : (?<list>\*)?(?<type>\w+)(?:\((?<key>\w+)\))?)$");

    public List<Record> Records { get; } = [];
    public List<Message> Messages { get; } = [];

    public static MessageFile Parse(string text)
    {
        var file = new MessageFile();
        var open = new Stack<Record>();
        Message? message = null;
        var lines = text.Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            // What follows a # is more than a remark: a note that is exactly "kept", "merged",
            // "unanswered" or "push" sets a flag on what the line declares.
            var parts = lines[i].Split('#');
            var note = parts.Length > 1 ? parts[1].Trim() : "";
            if (parts[0].Trim() is not { Length: > 0 } line)
                continue;

            var m = _line.Match(line);
            string? Group(string name) => m.Groups[name].Success ? m.Groups[name].Value : null;
            if (!m.Success)
                throw new SchemaException(i, $"Not understood: {line}");

            if (Group("end") != null)
            {
                // Records close before the message around them, so a brace ends the message only
                // once the stack is empty.
                if (open.Count > 0)
                    open.Pop();
                else
                    message = message != null ? null : throw new SchemaException(i, "Nothing is open here");
            }
            else if (Group("message") is { } name)
            {
                message = new Message(name, int.Parse(Group("tag")), note);
                if (file.Messages.Find(other => other.Tag == message.Tag) is { } taken)
                    throw new SchemaException(i, $"{message.Tag} is the tag of {taken.Name} already");
                file.Messages.Add(message);
            }
            else if (Group("field") is { } field)
            {
                var fields = open.Count > 0 ? open.Peek().Fields : throw new SchemaException(i, "A field outside of a record");
                var tag = int.Parse(Group("tag"));
                // Rising tags rule out duplicates as well: after 3, another 3 is refused, while 5
                // passes and leaves a gap.
                if (fields.Count > 0 && fields[fields.Count - 1].Tag >= tag)
                    throw new SchemaException(i, "Tags must rise");
                fields.Add(new Field(field, tag, Group("type")!, Group("list") != null, Group("key"), note));
            }
            else
            {
                var record = new Record(Group("record") ?? Group("part")!, note);
                if (Group("record") != null)
                    (open.Count > 0 ? open.Peek().Records : file.Records).Add(record);
                else if (message == null)
                    throw new SchemaException(i, "A part outside of a message");
                else if (record.Name == "request")
                    message.Request = record;
                else
                    message.Response = record;
                // A record written with {} on one line is finished already; if it were pushed, it
                // would swallow the brace meant for whatever surrounds it.
                if (Group("none") == null)
                    open.Push(record);
            }
        }

        return file;
    }
}
