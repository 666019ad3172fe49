namespace Client;

// Announcements, and what is open to a pet.
public partial class DataManager
{
    public string getRanAnnounceStr() => Rows.AnnounceList is { Count: > 0 } all && all[Rng.Int(0, all.Count)] is var row
        && Language is "scn" or "tcn" ? BothScripts.Join(row.msgTCN, row.msgCN) : "";

    public void SystemAnnouce()
    {
        if (getRanAnnounceStr() is { Length: > 0 } text)
            ChatLogic.Announce(text);
    }

    /// <summary>Whether the pet's attributes may be drawn anew.</summary>
    public bool GetXiSuiShow(PetInfo pet) =>
        IsShown("PetXSOpen") && Rows.GetPetAttrRandByID(pet.imageId)?.IsOpenFor(Rows.GetConfig(), pet.trans, pet.level) == true;

    /// <summary>Whether a special pet has reached its limit and may be watched.</summary>
    public bool GetMMWatchFlg(PetInfo? pet) =>
        pet != null && Rows.GetConfig().MMWatchSceneFlg && Singleton<PetLogic>.Instance.isMM((int)pet.petId)
            && pet.WaitsForWatch;
}
