/*
 * Gives the player two pieces of one item kind, changes the second in the client's role data, and
 * checks that each cell of the battle item screen shows its own piece's level and bonus.
 */
namespace Tests;

/// <summary>What the bag offers in battle.</summary>
public sealed class BattleThingTests : IDisposable
{
    private const long Boots = 1513;

    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TellsTwoPiecesOfAKindApart()
    {
        var role = Singleton<Role>.Instance;
        _game.World.Bag.Give(_game.Player, Boots, 2);
        _game.Frames(5);
        List<ItemInfo> boots = [.. role.itemInfos.Values.Where(item => item.itemId == Boots).OrderBy(item => item.itemIndex)];
        Assert.Equal(2, boots.Count);
        (boots[1].itemUpLevel, boots[1].agileFix) = (3, boots[0].agileFix + 7);

        var window = _game.Open<UIBattleSelectItemScreen>(new UIBattleSelectItemScreenParam(role.roleAttr.rid));
        _game.Click("UIBattleSelectItem/togEquip");
        // Cells are expected in itemIndex order, the order in which boots was sorted, so cells[1]
        // must show the piece raised to level 3.
        var cells = window.ctrl!.Node.AllDown<BattleItemCellCtrl>(hidden: false).ToList();

        Assert.EndsWith("+3", cells[1].txtName.Text);
        Assert.DoesNotContain("+", cells[0].txtName.Text);
        Assert.Contains($"+{boots[0].agileFix}", cells[0].txtDes.Text);
        Assert.Contains($"+{boots[1].agileFix}", cells[1].txtDes.Text);
    }
}
