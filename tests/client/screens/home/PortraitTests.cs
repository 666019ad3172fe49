/*
 * Builds the portrait panel from its layout on a stage and compares its labels, icons and bars
 * with the shared Role. The constructor fills the Role before the panel is copied, so the first
 * test sees it without pets. The others change the Role, broadcast an event and read the panel at
 * once, without another frame.
 */
namespace Tests;

public sealed class PortraitTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly UserPetInfoCtrl _shown;

    public PortraitTests()
    {
        const string name = "UserPetInfo";
        // Role is a singleton that outlives a test, so pets left in it would show up here.
        Role.petInfos.Clear();
        (Role.roleAttr.hp, Role.roleAttr.hpMax) = (30, 120);
        string Text(string file) => File.ReadAllText(Path.Combine(UITemplates.Folder!, file + ".ui"));
        _shown = Node.Copy(Layouts.Read(name, Text(name), Text), GameUIManager.Instance.uiRoot).Get<UserPetInfoCtrl>()!;
        _stage.Frames(2);
    }

    private static Role Role => Singleton<Role>.Instance;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void OffersToChooseAPetWhereNoneFights()
    {
        Assert.Equal(("", "0", "0"), (_shown.txtPetLevel.Text, _shown.txtPetHp.Text, _shown.txtPetExp.Text));
        Assert.Equal((true, false, false), (_shown.imgAdd.Node.Active, _shown.imgPet.Node.Active, _shown.imgPetHp.Node.Active));
    }

    /// <summary>The highest levels of the sample world are 140, 140 and 150, by how often a pet began anew.</summary>
    [Theory]
    [InlineData(0, 139, "7", false)]
    [InlineData(0, 140, "", true)]
    [InlineData(2, 149, "7", false)]
    [InlineData(9, 149, "7", false)]
    [InlineData(9, 150, "", true)]
    public void ShowsTheExperienceUntilAPetIsGrown(long trans, long level, string text, bool isFull)
    {
        // A maximum of 0 must give an empty bar, not a division by zero. For trans 9 the last
        // limit, 150, holds.
        Role.petInfos[3] =
            new() { petIndex = 3, status = (long)PetStatus.BATTLE, trans = trans, level = level, exp = 7, hp = 5, hpMax = 0 };
        EventManager.OnPetInfoChange.BroadcastMessage([]);
        Assert.Equal((text, isFull, 0f), (_shown.txtPetExp.Text, _shown.imgExp.Fill == 1, _shown.imgPetHp.Fill));
    }

    [Fact]
    public void LeavesOtherRolesAside()
    {
        Role.roleAttr.hp = 60;
        // The Role already holds 60, but a message for another rid must leave 30 standing.
        EventManager.OnRoleHpChange.BroadcastMessage(Client.Role.realCurLoginRid + 1);
        Assert.Equal(("30", 0.25f), (_shown.txtRoleHp.Text, _shown.imgRoleHp.Fill));
        EventManager.OnRoleHpChange.BroadcastMessage(Client.Role.realCurLoginRid);
        Assert.Equal(("60", 0.5f), (_shown.txtRoleHp.Text, _shown.imgRoleHp.Fill));
    }
}
