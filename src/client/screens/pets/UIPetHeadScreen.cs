/*
 * Fills one place in the row of carried pets with head, level and state, or marks it as empty.
 * UIPetBaseScreen.ShowHead uses it for each place and calls OnClick itself for the chosen pet, so
 * a choice made by code takes the same way as a tap. The select mark starts dark; the listener
 * that receives its node lights it.
 */
namespace Client;

public record UIPetHeadScreenParameter(PetInfo? petInfo, int petNum) : ScreenParameter;

public class UIPetHeadCtrl : UISubCtrlBase
{
    public Image icon;
    public ButtonBase btn;
    public Label leavel;
    public Node select, played, riding, await, locked, noPet;
}

/// <summary>The head of a pet that a role carries, or the place for one. A click tells all pages to show the pet.</summary>
public class UIPetHeadScreen : Page<UIPetHeadCtrl, UIPetHeadScreenParameter>
{
    protected override void Open()
    {
        var pet = m_Param?.petInfo;
        m_Ctrl.icon.SetActiveEx(pet != null);
        m_Ctrl.leavel.SetActiveEx(pet != null);
        m_Ctrl.select.SetActiveEx(false);
        m_Ctrl.noPet.SetActiveEx(pet == null);
        m_Ctrl.played.SetActiveEx(pet is { status: (long)PetStatus.BATTLE });
        m_Ctrl.riding.SetActiveEx(pet is { status: (long)PetStatus.RIDE });
        // Any state but battle and riding counts as waiting, so a pet shows exactly one of the
        // three marks and an empty place none.
        m_Ctrl.await.SetActiveEx(pet is { status: not ((long)PetStatus.BATTLE or (long)PetStatus.RIDE) });
        m_Ctrl.locked.SetActiveEx(pet is { petLock: 1 });
        if (pet == null)
            return;

        // Bound after the return above, so an empty place doesn't react to taps.
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        m_Ctrl.icon.Sprite = UITool.GetHeadSprite(pet.ShownImage);
        m_Ctrl.leavel.Text = $"{pet.level}";
        m_Ctrl.Node.Name = $"{pet.petId}";
    }

    public void OnClick() => EventManager.OnClickPetHead.BroadcastMessage(m_Param!.petInfo, m_Ctrl.select, m_Param.petNum);
}
