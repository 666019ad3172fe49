namespace Client;

// Announcements, and what is open to a pet.
public partial class DataManager
{
    public string getRanAnnounceStr() => Rows.AnnounceList is { Count: > 0 } all && all[Rng.Int(0, all.Count)] is var row
        && Language is "scn" or "tcn" ? BothScripts.Join(row.msgTCN, row.msgCN) : "";

    public void SystemAnnouce()
    {
        if (getRanAnnounceStr() is { Length: > 0 } text)
            ChatLogic.SendToSubChatTip(ChannelType.SYSTEM, text);
    }

    /// <summary>Whether the pet's attributes may be drawn anew.</summary>
    public bool GetXiSuiShow(PetInfo pet)
    {
        if (!IsShown("PetXSOpen") || Rows.GetPetAttrRandByID(pet.imageId) is not { } row)
            return false;
        var hasValues = pet.trans switch
        {
            0 => row.randInfo0?.hp.Length > 0,
            1 => row.randInfo1?.hp.Length > 0,
            2 => row.randInfo2?.hp.Length > 0,
            _ => true,
        };
        return hasValues && pet.level >= Singleton<PetLogic>.Instance.getPetMaxLevel((int)pet.trans);
    }

    /// <summary>Whether a special pet has reached its limit and may be watched.</summary>
    public bool GetMMWatchFlg(PetInfo? pet) =>
        pet != null && Rows.GetConfig().MMWatchSceneFlg && Singleton<PetLogic>.Instance.isMM((int)pet.petId)
            && pet.levelUpLimit is [var limit, ..] && pet.level == limit;
}
