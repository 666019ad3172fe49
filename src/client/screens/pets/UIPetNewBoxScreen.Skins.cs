/*
 * Lists the looks of the chosen pet, shows the picked one and sends requests to wear, take off,
 * remove or extract it. BindSkins has to run once before SkinInit, as it creates the list and the
 * figure. SkinInit rebuilds the list for the current pet and picks a row, which leads through
 * Picked to ShowSkinFacade and sets _skin. The buttons act on that look through Send.
 */
namespace Client;

// The looks of the chosen pet.
public partial class UIPetNewBoxScreen
{
    private const int ValueWidth = 15;
    private const float FigureScale = 0.75f;

    private Rows<PetSkin> _skins;
    private PetFigure _figure;
    /// <summary>
    /// Null while no look is picked, in which case Send drops the request.
    /// </summary>
    private PetSkin? _skin;

    private void BindSkins()
    {
        _figure = new(Now, "Pet2", m_Ctrl.raw, FigureScale);
        _skins = new(Now, m_Ctrl.Content, typeof(UIPetInfoSkinItemScreen), skin => skin.Row.ID);
        _skins.Picked += (skin, _) => ShowSkinFacade(skin);
        Now.On(m_Ctrl.useSkinBtn.Clicked, () => Send(skin => ClientSendProtocolMsg.SendUsePetSkin(PetIndex, skin.ID, role!.roleAttr.rid)));
        // Id 0 stands for wearing no look; the picked one is not needed for the request itself.
        Now.On(m_Ctrl.cancelSkinBtn.Clicked, () => Send(_ => ClientSendProtocolMsg.SendUsePetSkin(PetIndex, 0, role!.roleAttr.rid)));
        Now.On(m_Ctrl.forgetSkinBtn.Clicked,
            () => Send(skin => AskFor(TextId.AskToRemovePetLook, skin, skin.removeNeedItem, [], ClientSendProtocolMsg.SendRemovePetSkin)));
        Now.On(m_Ctrl.extractSkinBtn.Clicked,
            () => Send(skin => AskFor(TextId.AskToExtractPetLook, skin, skin.extractNeedItem, skin.extractGiveItem,
                ClientSendProtocolMsg.SendExtractPetSkin)));
    }

    /// <summary>The look that is chosen stays so while the pet has the same ones.</summary>
    private void SkinInit()
    {
        // Only the id is remembered, because the rows are built anew; clearing _skin keeps a look
        // of the former pet from being sent when the new one has none.
        var chosen = _skin?.Row.ID;
        _skin = null;
        var set = Pet == null ? null : PetSkins.SetOf(Pet);
        var skins = set == null ? [] : PetSkins.Of(Pet!, set);
        m_Ctrl.ownSkins.SetActiveEx(skins.Count > 0);
        // Without a pet neither the list nor the note about missing looks is shown.
        m_Ctrl.noSkin.SetActiveEx(skins.Count == 0 && Pet != null);
        var kept = skins.FindIndex(skin => skin.Row.ID == chosen);
        _skins.Show(skins, stay: kept >= 0);
        if (skins.Count == 0)
        {
            _figure.Hide();
            return;
        }

        // Looks are only found when both a pet and its set exist, so neither is null past the
        // return above.
        m_Ctrl.txtSetCount.Text = PetSkins.Count(Pet!, set!);
        m_Ctrl.txtSetDes.Text = PetSkins.About(set!);
        m_Ctrl.txtSetAdds.Text = PetSkins.Adds(set!, ValueWidth);
        // A look that is gone gives -1 and so row 0; one found at row 3 stays at 3.
        _skins.Pick(Math.Max(0, kept));
    }

    private void ShowSkinFacade(PetSkin skin)
    {
        (_skin, var row) = (skin, skin.Row);
        // The figure is drawn only while this tab is open; opening the tab calls ShowInfo again,
        // which brings it up.
        if (m_Ctrl.objSkin.Active)
            _figure.Show(row.skinImage);
        m_Ctrl.txtSkinName.Text = PetSkins.NameOf(row);
        m_Ctrl.txtSkinDes.Text = PetSkins.About(row) + (skin.IsOwned ? "" : $"\n<color=#c4641a>{Text(TextId.LookIsInBox)}</color>");
        m_Ctrl.txtSkinAdds.Text = PetSkins.Adds(row);
        m_Ctrl.useSkinBtn.SetActiveEx(!skin.IsWorn);
        // A look not yet owned keeps its button in view but disabled, while a worn one hides it in
        // favour of cancelSkinBtn.
        m_Ctrl.useSkinBtn.Interactable = skin.IsOwned;
        m_Ctrl.cancelSkinBtn.SetActiveEx(skin.IsWorn);
        m_Ctrl.useImageMark.SetActiveEx(skin.IsWorn);
        m_Ctrl.forgetSkinBtn.SetActiveEx(skin.IsOwned);
        m_Ctrl.extractSkinBtn.SetActiveEx(skin.IsOwned && row.extractNeedItem is { Count: > 0 } && row.extractGiveItem is { Count: > 0 });
    }

    private void Send(Action<PetSkinConfigDefine> request)
    {
        if (Pet != null && role != null && _skin != null)
            request(_skin.Row);
    }

    private void AskFor(TextId question, PetSkinConfigDefine skin, List<int> price, List<int> gain, Action<long, long, long> request)
    {
        // Taken before the question is put, so that the answer still concerns the same pet if
        // another is chosen meanwhile.
        var (index, rid) = (PetIndex, role!.roleAttr.rid);
        // Only the first pair of the price counts: [12, 3] asks for 3 of item 12. A missing or
        // empty list, or a number of 0, means no price and skips the check.
        Ask(Text(question, PetSkins.NameOf(skin), InWords(price), InWords(gain)),
            () => price is not [var item, > 0 and var number, ..] || CanGive(rid, item, number), () => request(index, skin.ID, rid));

        static string InWords(List<int> things) =>
            things is [var thing, > 0 and var pieces, ..] ? $"{DataManager.Instance.GetItemNameById(thing)}*{pieces}" : "";
    }
}
