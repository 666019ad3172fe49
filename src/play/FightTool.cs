using System.Collections;
using System.Globalization;
using Client;
using Content;
using Engine;
using Server;
using SprotoType;

namespace Play;

/// <summary>
/// A battle without sockets and in even steps of time, so that its pictures are the same on a slow machine:
/// "--fight FOLDER" saves one every so often, "--say" names what the player commands, turn by turn.
/// </summary>
internal sealed class FightTool
{
    public const string Help = """
          --fight FOLDER                saves pictures of a battle, one every so often
            --against wild|boss|person|duel          by default wild pets
            --map 102                                by default in the open
            --say attack:26,skill:11:25,defense,...  commands of the role and its pet in turn, each for a place or for any
            --after 0 --every 0.5 --times 12         in seconds from the first sight of the battlefield
        """;

    private const double Frame = 1 / 30.0;

    private readonly string[] _args;
    private readonly World _world = new() { IsWild = false };
    private readonly Queue<string> _words;
    private double _saidAt;
    private readonly long _begin = DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    private FightTool(string[] args)
    {
        _args = args;
        _words = new((Game.Option(args, "--say") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries));
        Device.UserFolder = Directory.CreateTempSubdirectory("quorvane-fight").FullName;
        Game.BringTrails();
        Common.InitConfigsData(shipped: true);
        (_world.Tables, _world.MapFile, _world.Now) = (Common.m_Configs, Game.Maps().GetValueOrDefault, () => _begin + (long)Clock.Now);
        Client.Setup.Register();
        App.Start(new WindowBackend("Quorvane Arena"), SceneSwitchMgr.GameScene);
        GameFrame.CreateInstance();
        LocalStore.SetStringValue(LocalName.Language, "tcn");
        Preload.InitAssetBundle();
        Preload.InitGame();
        AssetsBundleManager.Instance.LoadFontAssetBundle();
        CameraMgr.Instance.LoadSceenCallBack(SceneSwitchMgr.GameScene);
        Singleton<ItemLogic>.Instance.Init();
        MessageDispatch.CreateInstance();
        (Role.realCurLoginRid, Role.pcId, Role.pcIp) = (1, "device", "127.0.0.1");
        Singleton<ThreadPoolMgr>.Instance.GetGameSocketDriver(1).connectState = E_ConnectState.PacketGame;
    }

    private Player Me => _world.Players[1];

    public static int Run(string[] args)
    {
        ContentBuild.Run(Source.Content, Path.Combine(Device.ProgramFolder, "AssetBundles"), Console.WriteLine);
        var tool = new FightTool(args);
        tool.Prepare();
        tool.Fight();
        tool.Film(Directory.CreateDirectory(Game.Option(args, "--fight")!).FullName);
        App.Quit();
        return 0;
    }

    private void Prepare()
    {
        var role = Me.Role;
        (role.name, role.imageId, role.headId, role.level) = ("晨星旅人", 100000, 1, 12);
        (role.hp, role.hpMax, role.mp, role.mpMax) = (420, 480, 150, 160);
        role.map = long.Parse(Game.Option(_args, "--map") ?? "102", CultureInfo.InvariantCulture);
        (role.nowPos, role.targetPos) = (new() { x = 15, y = 16 }, new() { x = 15, y = 16 });
        role.skills = [.. Common.m_Configs!.Skill.Where(s => s is { isPassive: false, ID: < 7000 }).Select(s => new SkillInfo { skillId = s.ID, skillLevel = 1 })];
        var pet = PetMaker.Make(Common.m_Configs.Monster[0], 12);
        (pet.petIndex, pet.status) = (1, (long)PetStatus.BATTLE);
        Me.Pets[1] = pet;
        StateMachine.Instance.ChangeState<LoginGame>();
        Until(() => StateMachine.Instance.CurrentState is Gaming);
        Steps(1);
    }

    private void Fight()
    {
        var kinds = Common.m_Configs!.Monster;
        switch (Game.Option(_args, "--against"))
        {
            case "boss":
                _world.Challenge(Me, new() { nameTn = kinds[7].nameTn, imageId = kinds[7].imageId });
                break;
            case "person":
                _world.Challenge(Me, new() { nameTn = "鐵壁", imageId = 100005 });
                break;
            case "duel":
                _world.StartDuel(Me, _world.Create(new() { name = "月見草", imageId = 100010, headId = 2 }));
                break;
            default:
                _world.StartBattle(Me, [.. kinds.Skip(1).Take(5)]);
                break;
        }

        Until(() => StateMachine.Instance.CurrentState is Battle);
    }

    private void Film(string folder)
    {
        double Number(string name, double otherwise) => Game.Option(_args, name) is { } text ? double.Parse(text, CultureInfo.InvariantCulture) : otherwise;
        var (begin, every) = (Clock.Now, Number("--every", 0.5));
        Steps(Number("--after", 0));
        for (var i = 0; i < (int)Number("--times", 12); i++)
        {
            Save(Path.Combine(folder, $"{Clock.Now - begin:00.0}.png"));
            Steps(every);
        }
    }

    /// <summary>As a player does it: a button, perhaps a skill, and a click on a fighter.</summary>
    private void Speak()
    {
        const double thought = 0.6;
        var (home, logic) = (GameUIManager.Instance.GetUI<UIBattleHomeScreen>(), Singleton<BattleLogic>.Instance);
        var isRole = home?.IsChoosing == true;
        if (_words.Count == 0 || Clock.Now < _saidAt + thought || !isRole && GameUIManager.Instance.GetUI<UIBattleSelectSkillScreen>() == null)
            return;

        _saidAt = Clock.Now;
        var parts = _words.Dequeue().Split(':');
        var place = parts.Length > 1 ? int.Parse(parts[^1], CultureInfo.InvariantCulture) : logic.GetAttackDefaultBattleNo(0);
        if (parts[0] == "skill" || !isRole)
            BattleCmdScreens.PickSkill(parts[0] switch { "attack" => 8000, "defense" => 9000, _ => long.Parse(parts[1], CultureInfo.InvariantCulture) }, 1, isRole ? RoleType.ROLE : RoleType.PET, 1);
        else
            home!.Press(Enum.Parse<EBattleCmdType>(parts[0], ignoreCase: true));
        Steps(thought / 2);
        if (!BattleHandler.Instance.CmdTargetRoleCallBack(place))
            BattleHandler.Instance.CmdTargetRoleCallBack(logic.GetAttackDefaultBattleNo(0));
    }

    private void Save(string file)
    {
        Bitmap? picture = null;
        CoroutineMgr.Instance.Run(Take());
        while (picture == null)
            Step();
        File.WriteAllBytes(file, picture.ToPng());

        IEnumerator Take()
        {
            yield return Wait.EndOfFrame;
            picture = Bitmap.Screen();
        }
    }

    private void Until(Func<bool> done)
    {
        for (var i = 0; !done(); i++)
        {
            if (i > 60 / Frame)
                throw new TimeoutException("The battle did not begin.");
            Step();
        }
    }

    private void Steps(double seconds)
    {
        for (var end = Clock.Now + seconds - Frame / 2; Clock.Now < end;)
        {
            Step();
            if (StateMachine.Instance.CurrentState is Battle)
                Speak();
        }
    }

    private void Step()
    {
        _world.Pass(Frame);
        foreach (var (rid, driver) in Singleton<ThreadPoolMgr>.Instance.GetAllGameSocketDriver())
        {
            driver.m_SendList.ForEach(sent => _world.Receive(rid, sent.msg));
            driver.m_SendList.Clear();
            while (_world.Players[rid].Packets.TryDequeue(out var packet))
                driver.m_RecvList.Add(packet);
        }

        App.Step(Frame);
    }
}
