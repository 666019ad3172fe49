namespace Client;

/// <summary>On the main screen: how the role and its fighting pet are.</summary>
public class UserPetInfoCtrl : Component
{
    private readonly Scope _heard = new();

    public Image imgRole, imgPet, imgRoleHp, imgRoleMp, imgPetHp, imgExp, imgAdd;
    public Label txtRoleLevel, txtPetLevel, txtRoleHp, txtRoleMp, txtPetHp, txtPetExp;
    public ButtonBase btnRole, btnPet;

    private Role role;

    protected override void OnStarted()
    {
        role = Singleton<Role>.Instance;
        _heard.On(btnRole.Clicked, () => GameUIManager.Instance.OpenUI<UIRoleShowScreen>(null, isAsycLoad: true));
        _heard.On(btnPet.Clicked, () => GameUIManager.Instance.OpenUI<UIPetPanelScreen>(null, isAsycLoad: true));
        _heard.On(EventManager.OnRoleHpChange, OnRoleChange);
        _heard.On(EventManager.OnRoleMpChange, OnRoleChange);
        _heard.On(EventManager.OnPetAddDelMessage, (_, _) => OnPet());
        _heard.On(EventManager.OnPetInfoChange, _ => OnPet());
        OnRole();
        OnPet();
    }

    protected override void OnDestroyed() => _heard.End();

    private void OnRoleChange(long rid)
    {
        if (rid == Role.realCurLoginRid)
            OnRole();
    }

    private void OnRole()
    {
        var attr = role.roleAttr;
        txtRoleLevel.Text = Text(71101, attr.trans, attr.level);
        imgRole.Sprite = UITool.GetHeadSprite(attr.headId);
        (txtRoleHp.Text, txtRoleMp.Text) = (attr.hp.ToString(), attr.mp.ToString());
        (imgRoleHp.Fill, imgRoleMp.Fill) = (Share(attr.hp, attr.hpMax), Share(attr.mp, attr.mpMax));
    }

    private void OnPet()
    {
        var pet = Singleton<PetLogic>.Instance.GetFightPetInfo(Role.realCurLoginRid);
        imgPet.SetActiveEx(pet != null);
        imgPetHp.SetActiveEx(pet != null);
        imgExp.SetActiveEx(pet != null);
        imgAdd.SetActiveEx(pet == null);
        if (pet == null)
        {
            (txtPetHp.Text, txtPetExp.Text, txtPetLevel.Text) = ("0", "0", "");
            return;
        }

        var levels = Common.m_Configs!.GetConfig().petMaxLevel;
        var isGrown = pet.level >= levels.ElementAtOrDefault((int)Math.Min(pet.trans, levels.Count - 1));
        imgPet.Sprite = UITool.GetHeadSprite(pet.imageId);
        (txtPetHp.Text, imgPetHp.Fill) = (pet.hp.ToString(), Share(pet.hp, pet.hpMax));
        txtPetLevel.Text = Text(71101, pet.trans, pet.level);
        (txtPetExp.Text, imgExp.Fill) = isGrown ? ("", 1) : (pet.exp.ToString(), Share(pet.exp, Singleton<PetLogic>.Instance.GetNextLevelExp((int)pet.level)));
    }

    private static float Share(long part, long whole) => whole > 0 ? (float)part / whole : 0;
}
