/*
 * Answers one account request on a connection and is then done. Both sides first swap a line to
 * agree on a key; the client then sends a frame encrypted with it, whose first content holds the
 * actual question. The guest's turn comes before Accounts answers, and the reply goes back under
 * the same key.
 */
using System.Net.Sockets;

namespace Server;

/// <summary>One encrypted question and its answer; the key is agreed by a line each way.</summary>
internal sealed class AccountDesk(World world, double patience)
{
    private const int LongestLine = 64, LongestQuestion = 4096;

    public async Task Serve(Socket socket, Guest guest, CancellationToken stop)
    {
        using var wire = new Wire(socket, stop);
        wire.Expect(patience);
        var own = Crypt.randomkey();
        await wire.WriteLine(Crypt.dhexchange(own)!).ConfigureAwait(false);
        if (await wire.ReadLine(LongestLine).ConfigureAwait(false) is not { } line)
            return;

        var key = Crypt.dhsecret(Convert.FromBase64String(line), own);
        var end = new RpcEnd();
        // A missing frame, another kind of message or an empty content list ends the visit without
        // a reply; contents after the first are ignored.
        if (await wire.ReadFrame().ConfigureAwait(false) is not { } frame
            || end.Decode(Crypt.desdecode(key, frame), LongestQuestion).Message
                is not GateMessage.request { content: [{ networkMessage: { } message }, ..] })
            return;

        var (question, session) = end.Decode(message, LongestQuestion);
        await guest.Turn(world.Accounts.WhoseIn(question), wire.End).ConfigureAwait(false);
        var answer = await guest.AtDesk(() => world.Accounts.Answer(question, guest), wire.End).ConfigureAwait(false);
        // A question that accounts don't take still gets a reply, as an error. A real answer
        // carries the question's session, while the envelope around it has none.
        var content = answer != null
            ? new MessageContent { networkMessage = end.Encode(answer, session) }
            : new MessageContent { error = new() { errorCode = 1, errorMessage = "unknown request" } };
        if (Frame.Pack(Crypt.desencode(key, end.Encode(new GateMessage.request { content = [content] }, null))) is { } reply)
            await wire.Write(reply).ConfigureAwait(false);
    }
}
