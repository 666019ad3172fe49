/*
 * Plays a role who starts careless and improves only by the advice that comes with a defeat.
 * GrowUpCareless fits him out and hooks Hear to his wire; LearnFrom then fights a master
 * repeatedly. During a fight Hear stores the advice in _told, and after a defeat Obey compares it
 * with the known texts through Told and acts on each that fits.
 */
using System.Text.RegularExpressions;
using Data;
using Rules;
using Server;
using SprotoType;

namespace Benchmarks;

// Somebody who has thought of nothing, and does what he is told after each defeat.
internal sealed partial class Traveller
{
    private const long Axe = 1102, Shield = 1112;
    private readonly RpcEnd _line = new();
    private string _told = "";
    private bool _rests;

    /// <summary>Has earned as much as others of his level, and spent it on an axe and a shield.</summary>
    public void GrowUpCareless(long level, long earned)
    {
        _knowsBetter = false;
        Me.Role.autoSetPointType = 0;
        Me.Role.battleSetting = null;
        World.Levels.Set(Me, level);
        World.Pets.Give(Me, Tables.GetMonsterByID(Rabbit)!, Math.Max(4, level / 2));
        foreach (var item in new[] { Axe, Shield })
        {
            World.Bag.Give(Me, item, 1);
            Wear(InBag(item)!);
        }

        World.Bag.Give(Me, Food, Lunch);
        // Gear and food are given, not bought, so all that he earned is still in his purse when
        // Obey goes shopping.
        Me.Role.stone = earned;
        Me.Wire = (packet, _) => Hear(packet);
    }

    /// <summary>How often he loses to a master before he wins, if not more often than that.</summary>
    public int LearnFrom(NpcDefine master, NpcDefine adviser, int most)
    {
        // A win at the first try gives 0. With most at 5, a win in the last fight gives 4, and 5
        // means that he never won.
        for (var defeats = 0; defeats < most; defeats++)
        {
            World.Walking.Travel(Me, master.map, master.x, master.y);
            World.Battles.Challenge(Me, master, adviser: adviser);
            if (Fight())
                return defeats;
            Diary?.Invoke(_told);
            Obey();
            if (_rests)
                Rest();
        }

        return most;
    }

    /// <summary>
    /// A packet holds several messages, each encoded again by itself, so both layers are decoded.
    /// Only the MasterWon tip counts, and its second parameter is the advice.
    /// </summary>
    private void Hear(byte[]? packet)
    {
        foreach (var entry in packet == null ? [] : ((GateMessage.request)_line.Decode(packet).Message!).content!)
        {
            if (_line.Decode(entry.networkMessage).Message is Other_SystemTip.request { lanID: (long)TextId.MasterWon } tip)
                _told = BothScripts.Pick(tip.paraList![1], () => false);
        }
    }

    /// <summary>The names in what he was told, if it was that.</summary>
    private string[]? Told(TextId advice)
    {
        // Escape turns {0} into \{0}, which the next line swaps for a group: "{0}: {1}" ends as
        // ^(.+):\ (.+)$. The names come in the order of the text, not of the placeholder numbers.
        // A text without placeholders gives an empty array, so only null means that it was
        // something else.
        var text = Regex.Escape(Tables.GetNewLanguagePublicByID((long)advice)!.StrTn);
        var match = Regex.Match(_told, $"^{Regex.Replace(text, @"\\\{\d}", "(.+)")}$");
        return match.Success ? [.. match.Groups.Values.Skip(1).Select(group => group.Value)] : null;
    }

    private void Obey()
    {
        var role = Me.Role;
        // Once told to rest, he rests after every later defeat too, for _rests is never cleared
        // here.
        _rests |= Told(TextId.AdviceToRest) != null;
        if (Told(TextId.AdviceToSpendPoints) != null)
        {
            var points = RolePoints.Advise(role.potentialPoint, role.speed);
            World.Receive(Me, new Role_RoleAddBasePoint.request
            {
                addVit = points[RolePoints.Vitality],
                addStr = points[RolePoints.Strength],
                addStam = points[RolePoints.Stamina],
                addSpeed = points[RolePoints.Speed],
            }, null);
        }

        if ((Told(TextId.AdviceToEat) ?? Told(TextId.AdviceToLetEat)) != null)
            role.battleSetting = new() { hpItemCmdFlg = true, hpItemHpRolePer = 50 };
        _knowsBetter |= Tables.SkillWork.Exists(work => work.answer > 0 && Told((TextId)work.answer) != null);
        if (Told(TextId.AdviceToRaisePet) != null)
            PetMaker.Grow(Battles.PetOf(Me)!, role.level);
        // The pattern asks for exactly three names, of which the third is the meal, or below a
        // list of gear parted by 、.
        if (Told(TextId.AdviceToBringFood) is [_, _, var meal])
            Buy(Called(meal), Lunch);
        if (Told(TextId.AdviceToBuyGear) is [_, _, var pieces])
            pieces.Split('、').Select(Called).ToList().ForEach(good => Wear(Buy(good, 1)!));
        if (Told(TextId.AdviceToBringCompanions) != null)
        {
            World.Receive(Me, new NewPet_GetPartnerInfo.request(), null);
            Call(int.MaxValue, isBattle: true);
        }
    }

    /// <summary>
    /// Names are compared in the script of nameTn, and First throws if no offer bears the name.
    /// </summary>
    private Offer Called(string name) => Goods().First(good => Tables.GetItemByID(good.Item)!.nameTn == name);
}
