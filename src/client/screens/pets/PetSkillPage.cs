/*
 * Draws a pet's skills in their places and lets the player move one by picking first the skill,
 * then its target. A subclass calls BindSkills once, before ShowSkills, because everything here
 * works on the parts stored there. Buttons and events switch the moving mode; clicks on cells
 * arrive through OnPetSkillMove, which keeps the first pick and sends the request at the second.
 * The new order is not drawn here but when ShowSkills runs again.
 */
namespace Client;

/// <summary>A page with the places for a pet's skills, on which learned skills can be moved.</summary>
public abstract class PetSkillPage<C> : Page<C>
    where C : UISubCtrlBase
{
    private const int PlacesWithoutPet = 8;

    public PetInfo? Pet;
    public int PetIndex = -1;
    public Role? role;

    /// <summary>The first pick of a move: the skill among those of the pet, its place and the mark upon it.</summary>
    public int moveSkill = -1, posIndex = -1, petIndex;

    /// <summary>
    /// Kept from the first pick, so that its mark can be hidden when the second one comes.
    /// </summary>
    public Image? selectimg;

    private (ReuseLayout Places, Image Hint, ButtonBase Start, ButtonBase Stop) _parts;
    private PetSkillSlots? _slots;

    /// <summary>Whether the two skills that every pet knows stand first, and can't be moved.</summary>
    protected abstract bool HasCommonSkills { get; }

    protected void BindSkills(ReuseLayout places, Image hint, ButtonBase start, ButtonBase stop)
    {
        _parts = (places, hint, start, stop);
        places.cellScreenBase = typeof(UIPetSkillItemScreen);
        places.onUpdateCell = OnUpdata;
        places.cellCount = 0;
        // The list must not call a page whose scope has ended.
        Now.Own(() => places.onUpdateCell = null);
        Now.On(start.Clicked, () => OnPetSkillStartMove(true));
        Now.On(stop.Clicked, () => OnPetSkillStartMove(false));
        Now.On(EventManager.OnPetSkillStartMove, OnPetSkillStartMove);
        Now.On(EventManager.OnPetSkillMove, OnPetSkillMove);
        // Starts with the mode off; it needs the parts and the list set up above.
        OnPetSkillStartMove(false);
    }

    /// <summary>A record that has changed is shown in place, with the move under way.</summary>
    protected void ShowSkills(PetInfo? pet, int petNum)
    {
        var isSame = pet != null && pet == Pet;
        var canMove = pet?.skills is { Count: > 0 };
        // A pick refers to places of the pet shown before, so it is dropped when another pet comes
        // or no skills are left.
        if (!isSame || !canMove)
            OnPetSkillStartMove(false);
        // Must follow the call above, which shows the start button even for a pet without skills.
        // An active stop button means that a move is under way.
        _parts.Start.SetActiveEx(canMove && !_parts.Stop.Node.Active);
        (Pet, PetIndex) = (pet, petNum);
        _slots = pet == null ? null : new(pet, HasCommonSkills);
        _parts.Places.cellCount = _slots?.Count ?? PlacesWithoutPet;
        _parts.Places.Rebuild(isMandatory: !isSame);
    }

    public void OnUpdata(SubScreenBase cell, int index)
    {
        // Without a pet the comparison with null is false, so the cell gets an empty slot with
        // index -1.
        var slot = index < _slots?.Count ? _slots[index] : new(null, null, -1, false);
        ((UIPetSkillItemScreen)cell).Updata(
            slot.Skill, (int)(slot.Learned?.skillLevel ?? 1), Pet, PetIndex, role ?? Shown, slot.Learned?.skillType == 1,
            index, slot.Index, slot.IsLocked);
    }

    public void OnPetSkillStartMove(bool b)
    {
        _parts.Hint.SetActiveEx(b);
        _parts.Stop.SetActiveEx(b);
        _parts.Start.SetActiveEx(!b);
        if (parentScreen is UIPetPanelScreen window)
            window.skillJiaoHuan = b;
        // Leaving the mode forgets a first pick that had no second.
        if (!b)
            (moveSkill, posIndex) = (-1, -1);
        foreach (var cell in _parts.Places.subScreenList.OfType<UIPetSkillItemScreen>().Where(cell => cell.ctrl != null))
            cell.QuXiao(b);
    }

    /// <summary>
    /// An empty place, with skill -1, can't be the first pick but can be the target. The mode stays
    /// on after a move, so another can follow.
    /// </summary>
    public void OnPetSkillMove(int skill, int place, int pet, Image mark)
    {
        if (moveSkill == -1)
        {
            if (skill == -1)
                return;
            selectimg = mark;
            moveSkill = skill;
            posIndex = place;
            petIndex = pet;
            mark.SetActiveEx(true);
            return;
        }

        // Picking the same skill or place again only cancels. The target is sent without the
        // offset and the skill counted from 1: with an offset of 2, place 5 goes out as 3 and
        // skill 0 as 1.
        if (skill != moveSkill && place != posIndex)
            ClientSendProtocolMsg.SendChangePetSkillPos(place - (_slots?.Offset ?? 0), moveSkill + 1, petIndex, role!.roleAttr.rid);
        (moveSkill, posIndex) = (-1, -1);
        mark.SetActiveEx(false);
        selectimg.SetActiveEx(false);
    }
}
