namespace Client;

public abstract class MarrowItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Label txtNum; }

/// <summary>What one drawing of a pet's values anew costs: shows it, and tells whether the role has it.</summary>
public static class MarrowPrice
{
    public static bool HasMoney(PetAttrRandDefine row) =>
        row.PetAttrRandRequire.Exists(part => part.currencyType != 0 && (part.payValue > 0 || part.currencyValue > 0));
    public static bool HasThings(PetAttrRandDefine row) => row.PetAttrRandRequire.Exists(part => part.itemId > 0);

    /// <summary>Tells what is missing or in the way; false then.</summary>
    public static bool CanPay(PetAttrRandDefine row, PetInfo pet, Role role)
    {
        var (parts, rid) = (row.PetAttrRandRequire, role.roleAttr.rid);
        return IsFine(pet.petLock != 0 ? TextId.PetIsLocked : WhyWait(rid))
            && parts.Where(part => part.itemId >= 1).All(part => CanGive(rid, part.itemId, part.itemNum, TextId.NeededThingsLacking))
            && Affords(rid,
                [.. parts.SelectMany(part => part.SumsFor(pet.score).Select(sum => ((ECurrecyType)part.currencyType, (long)sum)))]);
    }

    /// <summary>Results are known by their number, and a new one may push the oldest out.</summary>
    public static TextId WhyWait(long rid) => Prompts.WhyWait(rid, nameof(NewPet_petRandAttrCale), nameof(NewPet_petRandAttrSet));

    /// <summary>The counts follow the role's bag.</summary>
    public static void Show(Scope scope, PetAttrRandDefine row, PetInfo pet, Role role, Label sum, Node money,
        MarrowItemCtrl thing, Node things)
    {
        sum.SetActiveEx(false);
        thing.SetActiveEx(false);
        foreach (var part in row.PetAttrRandRequire)
        {
            scope.Copies(sum, money, part.SumsFor(pet.score), (text, amount) =>
                text.Text = StringUtil.CurrecyToString((ECurrecyType)part.currencyType, amount, 24) ?? "");

            if (part.itemId < 1)
                continue;
            var cell = scope.Copy(thing, things);
            cell.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(part.itemId, (int)part.itemNum, -1);
            cell.SetActiveEx(true);
            void Count()
            {
                var have = Singleton<ItemLogic>.Instance.GetItemCount(part.itemId, role.roleAttr.rid);
                cell.txtNum.Text = $"<color=#{(have < part.itemNum ? "ff0000" : "36ff00")}>{have}</color>/{part.itemNum}";
            }

            Count();
            scope.On(EventManager.OnItemInfo, _ => Count());
        }
    }
}
