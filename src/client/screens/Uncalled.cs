/*
 * Adds members to partial classes whose fields, such as m_Ctrl, are declared in their other
 * halves. The largest piece, GetTaskRequestContent, walks a task's config row and builds one
 * marked-up string, with AddItem and Add writing the lines that compare what is held with what is
 * needed. Most others are setters, getters and adapters that turn a record into a call of an
 * update method. ClickHyperLink differs in that it parses bytes sent by another player, and so
 * catches the exception of a record that can't be read.
 */
using System.Text;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class ChatLayout
{
    public void ShowHideCount(int show) => _shownAtFirst = show;
}

public partial class CommonPetScreen
{
    public void SetIndex(int index) => this.index = index;
    /// <summary>
    /// The pet's id goes into itemId, the field this screen has for it, and replaces whatever id
    /// stood there.
    /// </summary>
    public void SetPetId(long petId) => itemId = petId;
}

public partial class TaskPanelItemScreen
{
    /// <summary>All that a task asks for as one text, with the pictures of the pets in it.</summary>
    public static string GetTaskRequestContent(out long petImage, out List<long> petImageList, TaskInfo task)
    {
        (petImage, petImageList) = (0, []);
        // The out values are set before this check, so a task without a config row gives an empty
        // text, petImage 0 and an empty list, not null.
        if (Common.m_Configs.GetTaskByID(task.taskId) is not { } row)
            return "";

        var pets = Singleton<PetLogic>.Instance;
        var text = new StringBuilder("<so c=black>");
        // The description is left out while the task still waits to be taken; such a task gets the
        // line at the very end instead.
        if (task.taskStatus != (long)TaskStatus.WAIT)
            text.Append(DataManager.Instance.GetTaskDes(row.ID)).Append("#r");
        // The checks in this loop don't exclude each other: one condition may write several lines,
        // in this order.
        foreach (var c in row.condition)
        {
            if (c.level > 0 || c.trans > 0)
                text.Append("#[milkwhite]").Append(Text(TextId.LevelNeeded, c.trans, c.level)).Append("#r");
            if (c.itemId > 0)
                AddItem(text, c.itemId, c.itemNum);
            if (c.petId > 0 || c.petImage > 0)
            {
                // A petNum of 0 still asks for one pet: Math.Max(1, 0) is 1, so the line reads 0/1
                // and not 0/0.
                var (held, needed) = (pets.GetPetCountByImageId(c.petId, c.petImage, c.petLevel, c.petTrans, c.petPoint, 0, 0),
                    Math.Max(1, c.petNum));
                Add(text, pets.GetPetNameById(c.petId), held, needed, c.petLevel);
                // The list takes images from conditions alone; the image of waitPet goes out
                // through petImage.
                if (c.petImage > 0)
                    petImageList.Add(c.petImage);
            }

            // The count is the task's own taskSchedule, not something the role holds, so this line
            // doesn't go through Add and isn't capped at monsterNum.
            if (c.monsterId > 0)
                text.Append($"#[milkwhite]{pets.GetPetNameById(c.monsterId)}#[orange]{(int)task.taskSchedule}/{c.monsterNum}#r");
            if (c.roleLevel >= 1)
                text.Append(Text(TextId.RoleLevelNeeded, c.roleLevel));
        }

        foreach (var item in row.waitItem)
            AddItem(text, item.itemId, item.itemNum);
        if (row.waitPet is { petId: > 0 } pet)
        {
            Add(text, pets.GetPetNameById(pet.petId), pets.GetPetCount(pet.petId, pet.petLevel, 0, 0, 0, 0, 0), 1, pet.petLevel);
            petImage = pets.GetPetImageIdByPetId(pet.petId);
        }

        if (task.taskStatus == (long)TaskStatus.WAIT)
            text.Append(Text(TextId.TapToTakeTask)).Append("#r");
        return text.ToString();
    }

    private static void AddItem(StringBuilder text, long itemId, int number)
    {
        var logic = Singleton<ItemLogic>.Instance;
        Add(text, logic.GetItemName(itemId), logic.GetItemCount(itemId, 0, null), Math.Max(1, number), 0);
    }

    /// <summary>
    /// What is held is capped at what is needed: 7 held of 5 reads 5/5, and 2 held reads 2/5. A
    /// level of 0 leaves out the bracket, which is how AddItem gets a line without one.
    /// </summary>
    private static void Add(StringBuilder text, string name, long held, long needed, int level) =>
        text.Append($"#[milkwhite]{name}#[orange]{Math.Min(needed, held)}/{needed}").Append(level > 0 ? $"(Lv.{level})" : "").Append("#r");
}

public partial class UIBagPanelScreen
{
    /// <summary>Turns to what can be made.</summary>
    public void SetMode() => m_Ctrl.tabMap.isOn = true;
}

public partial class UIChequeScreen
{
    /// <summary>Whether the role could pay the amount and the fee on it.</summary>
    public bool onIsOk() => DataManager.Instance.GetCurrency(type, (showNum * 105L + 99) / 100, 0);
}

public partial class UICommonHeadScreen
{
    public void UpdateScreen(RoleAttr roleAttr, Vector3 pos)
    {
        (this.roleAttr, this.pos) = (roleAttr, pos);
        // An NPC's rid serves as its id in the name table, and its picture is found by imageId.
        // Other roles bring their own headId and name.
        if (roleAttr.roleType == (long)RoleType.NPC)
            UpdateScreen(NpcAtlasManager.Instance.GetNpcStaticSprite((int)roleAttr.imageId),
                DataManager.Instance.GetNpcNameById(roleAttr.rid));
        else
            UpdateScreen(roleAttr.headId, roleAttr.name);
    }
}

public partial class UICommonItemScreen
{
    public void UpdateItemByReward(familyBattleReward r)
    {
        if (r.itemId > 0)
            UpdateItemById(r.itemId, r.itemNum, -1);
    }

    public void UpdateItemByReward(rechargeReward r)
    {
        if (r.itemId >= 1)
        {
            UpdateItemById(r.itemId, r.itemNum, -1);
            return;
        }

        Forget();
        UpdateItem(UITool.GetCurrencyImage(r.currencyType), (int)r.currencyValue, "");
    }

    public void SetItemType(EItemType t) => itemType = t;
    /// <summary>
    /// Has to split at the same point as UpdateItemByReward for this record, where an itemId of 1
    /// or more is an item and anything less is currency.
    /// </summary>
    public void SetItemType(rechargeReward r) => itemType = r.itemId < 1 ? EItemType.Currency : EItemType.Item;

    public void SetItemType(taskReward r)
    {
        // An item wins over stone and gold. A reward with none of the three leaves itemType as it
        // was.
        if (r.itemId >= 1)
            itemType = EItemType.Item;
        else if (r.stone >= 1 || r.gold >= 1)
            itemType = EItemType.Currency;
    }
}

public partial class UICommonSkillScreen
{
    public void UpdateItem(Sprite? sprite, string name)
    {
        m_Ctrl.icon.Sprite = sprite;
        m_Ctrl._name.Text = name;
    }
}

public partial class UIFamilyHelper
{
    public List<string> LoadFile(string path) => LoadData(File.ReadAllText(path));
}

public partial class UIFlapScreen
{
    public void UpdateScreen(string text)
    {
        m_Ctrl.txtContent.Text = text;
        // The text is set first and the layout settled last, after the fit. A text of 19
        // characters passes false here, one of 20 passes true.
        UIRollTipMsgBoxScreen.FitText(m_Ctrl.Node, text.Length > 19, new(600, 60));
        Layout.Settle(m_Ctrl.Node);
    }
}

public partial class UIFunctionsScreen
{
    public UIFunctionsCtrl GetUiFunctionCtrl() => m_Ctrl;
}

public partial class UIHomeScreen
{
    public UIHomeCtrl GetUiHomeCtrl() => m_Ctrl;
}

public partial class UIHuiLuLeftPetScreen
{
    public long TijaioIndex => Given?.petIndex ?? 0;
}

public partial class UIMessageHeadScreen
{
    public void Updata(Role role, bool tipInfo, HeadType type) => Updata(role, tipInfo, type, role.roleAttr.rid == Role.realCurLoginRid);
}

public partial class UIPetMeltedScreen
{
    /// <summary>
    /// Compares totals, not the single values: the four args together must equal the sum of the
    /// caps exactly. Without a parameter, a pet or caps the answer is false.
    /// </summary>
    public bool CheckFullArgPet() =>
        m_Param?.pet is { } pet && Singleton<PetLogic>.Instance.GetGrowthCaps(pet) is { } caps
            && pet.vitArg + pet.atkArg + pet.defArg + pet.dexArg == caps.Sum();
}

public partial class UIRoleShowAttrPlanScreen
{
    public void SetRole(Role role) => m_Param!.role = role;
}

public partial class UIRollTipsRadioScreen
{
    public void ShowUIFlapScreen(string str)
    {
        // Counted before the new strip is made, so the first strip gets 0 and with it neither an
        // offset nor a delay.
        var before = subScreenList.Count;
        var strip = Node.Copy(m_Ctrl.FlapScreenCtrl.Node, m_Ctrl.Node);
        var start = m_Ctrl.origon.LocalPosition;
        // Each strip ahead shifts the start by one width and one gap: with a width of 600 and a
        // space of 20, the third strip begins 1240 further along X.
        strip.LocalPosition = start with { X = start.X + before * (m_Ctrl.FlapScreenCtrl.Node.Box!.Rect.Width + m_Ctrl.space) };
        strip.Active = true;
        var sub = strip.Get<UISubCtrlBase>()!.Use<UIFlapScreen>();
        sub.UpdateScreen(str);
        Tween.MoveLocal(strip, m_Ctrl.end.LocalPosition, 10).With(Ease.Linear).Delay(3 * before).OnDone(() => DelSubScren(sub));
    }
}

public partial class UISheLongMenPlayerScreen
{
    public bool player => Index >= 0;
}

public static partial class UITool
{
    public static void OpenUIPetDetailsScreen(long petId)
    {
        // An id of 0 or less opens nothing. A pet the role doesn't have is opened with null, by
        // its id alone.
        if (petId > 0)
            OpenUIPetDetailsScreen(petId, NetDataManager.Instance.IsHasPet(petId, 0) ? NetDataManager.Instance.GetBagPet(petId) : null);
    }

    /// <summary>The view behind a clicked chat link. The record comes from another player and may be anything.</summary>
    public static void ClickHyperLink(ChatHyperLinkData link)
    {
        if (link.dataType is not (3 or 4) || link.dataInfo == null)
            return;
        // Unpacking, parsing and opening the view run inside the try, since a bad record may show
        // itself at any of them. Exceptions other than SprotoException still reach the caller.
        try
        {
            var bytes = ZeroPacking.Unpack(link.dataInfo);
            if (link.dataType == 3)
                OpenItem(new ItemInfo(bytes));
            else
                OpenPetInfo(new PetInfo(bytes));
        }
        catch (SprotoException e)
        {
            Log.Warning($"A chat link that can't be read: {e.Message}");
        }

        static void OpenItem(ItemInfo item) => OpenUIItemDetailsScreen(item.itemId, item, EUIItemMode.Look, 0);
    }

    public static void CloseTipMsgBox() => GameUIManager.Instance.CloseUI<UITipMsgBoxScreen>();
}
