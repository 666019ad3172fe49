/*
 * Declares the console commands, each with its menu path, its parameters and the name it hands to
 * the base class. On OK the form passes the typed texts to RequestProtocol, and most commands
 * forward them through Send under their own EGMType. A new command needs an entry in All besides
 * its class, or it never reaches a menu.
 */
using static Client.ClientSendProtocolMsg;

namespace Client;

/// <summary>
/// All commands, in the order in which they come into the menus. Looking for them among all classes would load each of those when the
/// game starts. Guides of beginners have no request, so theirs do nothing.
/// </summary>
public static class GMCommands
{
    /// <summary>
    /// The order shows among neighbours: under 人物 the fixed menus 等级 and 属性 come first, then 地图传送
    /// and 人物转生, because TransferGMCommand stands before RoleTurnGMCommand.
    /// </summary>
    public static readonly Type[] All =
    [
        typeof(FamilyGMCommand), typeof(FamilyManorGMCommand), typeof(GuideFinishCommand), typeof(GuideCancelCommand),
        typeof(GuideFinishAllCommand), typeof(GuideCancelAllCommand), typeof(OtherGMCommand), typeof(PetGMCommand),
        typeof(PetTurnGMCommand), typeof(PropGMCommand), typeof(TransferGMCommand), typeof(RoleGMCommand),
        typeof(RoleTurnGMCommand), typeof(TaskGMCommand), typeof(SetCurrencyGMCommand),
    ];
}

/// <summary>
/// With 12 and 3 typed, the request carries "12", "3" and two empty texts. The numbers in the name
/// only inform the user and are not checked here.
/// </summary>
[GMCommandInfo("家族/修改族战状态"), GMCommandParam("name:家园ID,type:Input", "name:状态类型,type:Input")]
public class FamilyGMCommand() : GMCommand("修改族战状态  1休息 2观战 3参加战斗")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.ClanWars, args);
}

[GMCommandInfo("家族/修改庄园占领"), GMCommandParam("name:家园ID,type:Input")]
public class FamilyManorGMCommand() : GMCommand("修改庄园占领")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.Family, args);
}

/// <summary>
/// OK reaches the empty RequestProtocol of the base class, yet the typed id is still kept for the
/// next start.
/// </summary>
[GMCommandInfo("新手引导/完成引导"), GMCommandParam("name:引导ID,type:Input")]
public class GuideFinishCommand() : GMCommand("完成引导");

/// <summary>
/// The name differs from the last part of the path, which is allowed: the path places the command,
/// the name finds it.
/// </summary>
[GMCommandInfo("新手引导/撤销引导"), GMCommandParam("name:引导ID,type:Input")]
public class GuideCancelCommand() : GMCommand("消除引导");

[GMCommandInfo("新手引导/完成所有引导")]
public class GuideFinishAllCommand() : GMCommand("完成所有引导");

/// <summary>
/// This menu is not among the fixed ones, so AddGMCommand makes it when the command is registered.
/// </summary>
[GMCommandInfo("新手引导/撤销所有引导")]
public class GuideCancelAllCommand() : GMCommand("撤销所有引导");

[GMCommandInfo("其他/清除记录")]
public class OtherGMCommand() : GMCommand("清除记录")
{
    /// <summary>
    /// Sends nothing. It clears the Preferences of this client, and with them the texts kept for
    /// the other commands.
    /// </summary>
    public override void RequestProtocol(List<object> args) => Preferences.Clear();
}

[GMCommandInfo("宠物/获取宠物"), GMCommandParam("name:宠物ID,type:Input")]
public class PetGMCommand() : GMCommand("获取宠物")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.GetPet, args);
}

[GMCommandInfo("宠物/宠物转生"), GMCommandParam("name:宠物ID,type:Input")]
public class PetTurnGMCommand() : GMCommand("宠物转生")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.PetTurn, args);
}

[GMCommandInfo("道具/道具属性"), GMCommandParam("name:道具ID,type:Input", "name:道具数量,type:Input")]
public class PropGMCommand() : GMCommand("获取道具")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.GetItem, args);
}

[GMCommandInfo("人物/地图传送"), GMCommandParam("name:地图ID,type:Input", "name:X,type:Input", "name:Y,type:Input")]
public class TransferGMCommand() : GMCommand("人物传送")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.Transfer, args);
}

[GMCommandInfo("人物/等级"), GMCommandParam("name:等级,type:Input")]
public class RoleGMCommand() : GMCommand("设置等级")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.SetRole, args);
}

/// <summary>
/// Without parameters the list is empty, and the request carries four empty texts.
/// </summary>
[GMCommandInfo("人物/人物转生")]
public class RoleTurnGMCommand() : GMCommand("人物转生")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.RoleTurn, args);
}

[GMCommandInfo("任务/完成任务"), GMCommandParam("name:任务ID,type:Input")]
public class TaskGMCommand() : GMCommand("完成任务")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.FinishTask, args);
}

/// <summary>
/// The whole name, explanation included, is the key of the kept texts, so a change of wording loses
/// them.
/// </summary>
[GMCommandInfo("用户/设置货币"), GMCommandParam("name:货币类型,type:Input", "name:道具数量,type:Input")]
public class SetCurrencyGMCommand() : GMCommand("获取货币:1-钻石 2-活力 3-石币 8-声望 10-活跃度")
{
    public override void RequestProtocol(List<object> args) => Send(EGMType.SetCurrency, args);
}
