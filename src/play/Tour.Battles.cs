using System.Numerics;
using Client;
using Engine;

namespace Play;

// What a player does when wild pets jump out of the grass.
internal sealed partial class Tour
{
    private const int FirstPlaceOfOthers = 20;
    private const double Tame = 0.7;
    private const float Fast = 3;                                          // as recordings are played, until the map has its own time

    private static readonly Vector3 _middleOfFigure = new(0, 0.4f, 0);

    private static KeyValuePair<long, Role> Weakest =>
        BattleScene.Instance.m_roleInfos.Where(f => f.Key >= FirstPlaceOfOthers && f.Value.roleAttr.hp > 0).MinBy(f => f.Value.roleAttr.hp);

    private static bool IsInBattle => StateMachine.Instance.CurrentState is Battle;

    /// <summary>To and fro on the way through the meadow.</summary>
    private void Meet()
    {
        (int X, int Y)[] turns = [(9, 4), (14, 5), (18, 7)];
        for (var i = 0; !IsInBattle; i++)
            WalkTo(turns[i % turns.Length].X, turns[i % turns.Length].Y);
        _guide.Until("the first command", () => Guide.Seen("UIBattleHome/cmdPanel") != null);
        _guide.Wait(2);                                                    // until everybody has walked in
    }

    private void Win()
    {
        Fight(EBattleCmdType.Attack);
        // The beaten get nothing, and try again.
        while (Player.roleAttr.exp == 0)
        {
            Meet();
            Fight(EBattleCmdType.Attack);
        }
    }

    /// <summary>Weakened first, since the strong break out.</summary>
    private void Catch()
    {
        while (Player.petInfos.Count == 0)
        {
            Meet();
            Fight(EBattleCmdType.Capture);
        }
    }

    private void Fight(EBattleCmdType wish)
    {
        while (IsInBattle)
        {
            Clock.Scale = Fast;
            if (Guide.Seen("UIBattleHome/cmdPanel") is { } panel)
            {
                var command = wish != EBattleCmdType.Capture ? wish
                    : Player.petInfos.Count > 0 ? EBattleCmdType.Escape
                    : Weakest.Value?.roleAttr is { } other && other.hp > Tame * other.hpMax ? EBattleCmdType.Attack : wish;
                _guide.Click(panel.AllDown<FuncToggle>().Find(button => button.cmdType == command)!.bg.Node);
                if (command != EBattleCmdType.Escape)
                    Strike();
                _guide.Wait(0.3);
                if (Guide.Seen("UIConfirmMsgBox/mBtnYes") is { } yes)
                    _guide.Click(yes);
            }
            else if (Guide.Seen("UIBattleSelectSkll/reuseLayout/btn") is { } skill)
            {
                _guide.Click(skill);
                Strike();
            }

            _guide.Wait(0.1);
        }

        _guide.Until("the map after the battle", () => IsOnMap);
        // The view comes near again.
        _guide.Wait(1.5);
    }

    private void Strike()
    {
        if (BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(Weakest.Key) is { } figure)
            _guide.Click(CameraMgr.Instance.ObjCamera!.ToScreen(figure.Position + _middleOfFigure));
    }
}
