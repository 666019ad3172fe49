/*
 * Carries the data of one voice message; its strings start empty, not null.
 */
namespace Client;

public class VoiceInfo
{
    public long rid, time, sec;
    public string path = "", url = "", text = "";
}
