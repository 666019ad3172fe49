namespace Client;

public enum ChatMode { System, World, Family, Team, Local, All }

/// <summary>What the inputs of the chat have in common.</summary>
public static class ChatInput
{
    private const int ShortText = 10;
    private const double InHaste = 1;                                      // seconds

    /// <summary>Written in last, or given what was picked.</summary>
    private static TextField? _line;

    /// <summary>Adds a picked emoji, or a link to a thing or pet of the role.</summary>
    public static void Add(Role role, TextField input, EUIChatInputMode mode, string id)
    {
        switch (mode)
        {
            case EUIChatInputMode.Emoji:
                Append(id);
                break;
            case EUIChatInputMode.Item when long.TryParse(id, out var key) && role.itemInfos.TryGetValue(key, out var item):
                AddLink(RichTextLinkSet.Item, key, item.itemId);
                break;
            case EUIChatInputMode.Pet when long.TryParse(id, out var key) && role.petInfos.TryGetValue(key, out var pet):
                AddLink(RichTextLinkSet.Pet, key, pet.petId);
                break;
        }

        void AddLink(int type, long key, long thing) =>
            Append(RichTextUtils.RichTextLinkData(new RichTextLinkSet(role.roleAttr.rid, type, (int)key, thing, "")));

        // Half a mark would be read as it is written.
        void Append(string mark)
        {
            Prepare(input);
            _line = input;
            if (input.Limit > 0 && input.Text.Length + mark.Length > input.Limit)
            {
                Tip(TextId.LineTooLong);
                input.Begin();
            }
            else
                input.Write(mark);
        }
    }

    /// <summary>A text that may have emoji in it.</summary>
    public static void Write(TextField input, string text)
    {
        Prepare(input);
        input.Text = text;
    }

    /// <summary>Emoji are seen, and links can be read on light paper.</summary>
    private static void Prepare(TextField input)
    {
        if (input.Label is not { } label)
            return;
        Bubbles.StyleOf(label);
        label.FitsMarks = true;
    }

    public static void Add(TextField input, VoiceInfo? voice) => input.Text += voice?.text;

    /// <summary>Long texts are shown in full above their input; their marks count, too.</summary>
    public static void Preview(Component preview, Label text, string content)
    {
        preview.SetActiveEx(content.Length > ShortText);
        text.Text = content;
        Layout.Settle(text.Node.Parent!);
    }

    /// <summary>After a line that the enter key or the button has sent the next one can be typed at once, and the same line goes on
    /// after the choice of faces, things and pets was closed.</summary>
    public static void OnLine(this Scope scope, TextField input, ButtonBase button, Func<bool> send)
    {
        Prepare(input);
        _line = null;
        scope.On(input.EditEnded, _ => _line = input);
        scope.On(input.Submitted, _ =>
        {
            if (!Pointer.Click(button.Node))
                input.Begin();
        });
        var sent = double.NegativeInfinity;
        scope.On(button.Clicked, () =>
        {
            // Nobody has written another line so soon, and needn't be told to.
            if (input.Text.Length > 0 || Clock.Now - sent >= InHaste)
            {
                if (!send())
                {
                    input.Begin();
                    return;
                }

                sent = Clock.Now;
            }

            input.Begin(anew: true);
        });
        scope.On(EventManager.OnCloseUI, closed =>
        {
            if (closed is (UIChatInputScreen or UIChatEasyScreen) && _line == input)
                input.Begin();
        });
    }
}

/// <summary>An input for the channels. A line that is refused or lost comes back to it, unless the next one has been begun.</summary>
public sealed class ChannelLine
{
    private readonly TextField _input;
    private readonly Queue<(string Text, double At)> _sent = new();

    public ChannelLine(Scope scope, TextField input)
    {
        _input = input;
        scope.Answer<Chat_PushMsg.request>(said =>
        {
            if (said.roleAttr?.rid == Common.dispatchRid && said.channelType != (long)ChannelType.PRIVATE)
                _sent.TryDequeue(out _);
        });
        // Nobody answers a line. Once something is answered that was asked after it, it has been heard, or never will be.
        scope.Answer<System_Heart.response>(_ =>
        {
            List<string> unheard = [];
            while (_sent.TryPeek(out var line) && line.At <= Common.dispatchAskedAt)
                unheard.Add(_sent.Dequeue().Text);
            if (unheard.Count > 0 && _input.Text.Length == 0)
                _input.Text = string.Join(' ', unheard);
        });
    }

    /// <summary>Says a text in the channel of a tab. False if it can't be said there.</summary>
    public bool Send(Role role, ChatMode tab, string text)
    {
        var me = role.roleAttr;
        var (channel, refusal) = tab switch
        {
            ChatMode.World => (ChannelType.WORLD, TextId.None),
            ChatMode.Local => (ChannelType.MAP, TextId.None),
            ChatMode.Family => (ChannelType.GUILD, me.guildId != 0 ? TextId.None : TextId.YouHaveNoFamily),
            ChatMode.Team => (ChannelType.TEAM, me.teamIndex != 0 ? TextId.None : TextId.YouHaveNoTeam),
            _ => (default, TextId.ChooseChannelToSpeak),
        };
        if (refusal == 0 && string.IsNullOrWhiteSpace(_input.Text))
            refusal = TextId.EnterTextFirst;
        if (refusal == 0 && Common.m_ThreadPoolMgr.IsLost(me.rid))
            refusal = TextId.ServerUnreachable;
        if (refusal != 0)
        {
            Tip(refusal);
            return false;
        }

        _sent.Enqueue((_input.Text, Clock.Now));
        ClientSendProtocolMsg.SendChatSendMsg(text, channel, null, 0, null, me.rid);
        OpenRequests.Ask(() => false, () => ClientSendProtocolMsg.SendSystemHeart(me.rid));
        _input.Text = "";
        return true;
    }
}
