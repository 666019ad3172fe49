using System.Text.RegularExpressions;

namespace Client;

/// <summary>The mails of every role.</summary>
public partial class EmailLogic
{
    [Handles]
    public MessageRouteArg? OnEmailInfoResponse(Email_EmailInfo.request told, long rid)
    {
        var (mails, isNew) = (MultiDataMgr<Role>.GetEx(rid).emailInfo, false);
        foreach (var (index, mail) in told.emailInfo.OrEmpty())
        {
            if (mail.emailDelFlag)
            {
                mails.Remove(index);
                continue;
            }

            isNew |= !mails.ContainsKey(index);
            mails[index] = mail;
        }

        return new() { newEmail = isNew };
    }

    [Handles]
    public MessageRouteArg? OnEmailDeleteAllResponse(Email_EmailDeleteAll.response answer, long rid)
    {
        var gone = answer.emailIndexs;
        foreach (var index in gone.OrEmpty())
            MultiDataMgr<Role>.GetEx(rid).emailInfo.Remove(index);
        return new() { emailIndexs = gone };
    }

    [Handles]
    public MessageRouteArg? OnReadEmailResponse(Email_ReadEmail.response answer, long rid) =>
        new() { emailIndex = answer.emailIndex };

    /// <summary>
    /// The text of a mail from the system. A group in braces holds the number of an
    /// argument; the word item, pet or currency beside it says that the
    /// argument is the number of such a thing, whose name or picture is shown.
    /// With the word npc it is the number of somebody himself: his name leads to him.
    /// </summary>
    public string GetEmailInfo(TextId languageId, List<string>? args)
    {
        var template = Person().Replace(Common.GetLanguageMsgByIDEx(languageId, 0, "", 0, false),
            group => RichTextUtils.LinkTo(RichTextLinkSet.Person, long.Parse(group.Groups[1].Value)));
        if (args == null)
            return template;

        return Group().Replace(template, group =>
            int.TryParse(Word().Replace(group.Value, "").Trim('{', '}'), out var i) && i >= 0 && i < args.Count
                ? Named(group.Value, args[i]) ?? args[i] : group.Value);
    }

    private static string? Named(string group, string arg)
    {
        if (!long.TryParse(arg, out var id))
            return null;
        if (group.Contains("item"))
            return Common.m_Configs.GetItemByID(id) == null ? null : DataManager.Instance.GetItemNameById(id);
        if (group.Contains("currency"))
            return $"<sprite n={Common.GetCurrencyTypeImage((RewardType)id)}>";
        return group.Contains("pet") && Common.m_Configs.GetMonsterByID(id) != null ? DataManager.Instance.GetPetNameById(id) : null;
    }

    [GeneratedRegex(@"\{.*?\}")]
    private static partial Regex Group();

    [GeneratedRegex(@"\{npc(\d+)\}")]
    private static partial Regex Person();

    [GeneratedRegex("currency|item|pet")]
    private static partial Regex Word();
}
