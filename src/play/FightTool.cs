/*
 * Stages one battle after another between a client and a world in the same process, and either
 * films it into a folder or leaves it to a player at the window. Run builds the tool, lets Prepare
 * fill the role and bring the client onto the map, has Fight start the chosen battle, and ends in
 * Film or Play. All waiting is done by drawing frames: Until and Steps go through Step, and Steps
 * lets Speak carry out the next queued command while a battle is on. The player's kept requests
 * are shared state that must be emptied after every frame, which LetOthersFinish does.
 */
using System.CommandLine;
using System.Globalization;
using Client;
using Engine;
using Server;
using SprotoType;

namespace Play;

/// <summary>
/// A battle without sockets and in even steps of time, so that its pictures are the same on a slow machine:
/// "--fight FOLDER" saves one every so often, "--say" names what the player commands, turn by turn. Without a folder it is played by hand.
/// </summary>
internal sealed class FightTool
{
    private const double Frame = 1 / 30.0;

    private readonly ParseResult _asked;
    /// <summary>
    /// LetOthersFinish depends on the kept requests. Wild battles are switched off here because
    /// Fight starts its own.
    /// </summary>
    private readonly World _world = new(seed: 1) { KeepsRequests = true, Wild = { IsOn = false } };
    private readonly WindowBackend _window;
    private readonly LocalGame _game;
    private readonly Queue<string> _words;
    private double _saidAt;
    /// <summary>
    /// World time is this start plus the whole seconds of the game's clock, so it follows the drawn
    /// frames: at clock 2.9 the world is at _begin + 2.
    /// </summary>
    private readonly long _begin = DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    private FightTool(ParseResult asked)
    {
        _asked = asked;
        // Empty entries are dropped, and without "--say" the queue is empty, so Speak returns at
        // once.
        _words = new((asked.GetValue(Options.Say) ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries));
        Device.UserFolder = Directory.CreateTempSubdirectory("quorvane-fight").FullName;
        Common.InitConfigsData(shipped: true);
        _world.Tables = Common.m_Configs;
        _world.MapFile = Game.Maps().GetValueOrDefault;
        _world.Now = () => _begin + (long)Clock.Now;
        _window = new("Quorvane Arena", asked.GetValue(Options.Size), fits: Folder == null) { HasUser = Folder == null };
        _game = new(_window, _world);
    }

    private Player Me => _world.Players[1];
    private string? Folder => _asked.GetValue(Options.Fight);

    public const string Words = "attack, skill:ID, capture, bag, defense, changeride and escape, each with :PLACE behind it if you like";

    /// <summary>
    /// Speak parses its words without testing them, so they have to pass here first. "attack",
    /// "attack:3", "skill:50" and "skill:50:3" pass; "skill" without an ID, "attack:1:2" and
    /// "attack:x" do not. The first name of the enum is left out.
    /// </summary>
    public static bool Knows(string word) =>
        word.Split(':') is [var name, .. var numbers] && numbers.All(number => int.TryParse(number, CultureInfo.InvariantCulture, out _))
            && (name == "skill" ? numbers.Length is 1 or 2
                : numbers.Length < 2 && Enum.GetNames<EBattleCmdType>()[1..].Contains(name, StringComparer.OrdinalIgnoreCase));

    public static int Run(ParseResult asked)
    {
        Sources.Own.Make();
        var tool = new FightTool(asked);
        tool.Prepare();
        tool.Fight();
        if (tool.Folder is { } folder)
            tool.Film(Directory.CreateDirectory(folder).FullName);
        else
            tool.Play();
        App.Quit();
        return 0;
    }

    /// <summary>
    /// Role, pets and bag are filled before LocalGame.Enter, so that the client finds them complete
    /// when it comes in. The team is formed only once the client has reached the map.
    /// </summary>
    private void Prepare()
    {
        var role = Me.Role;
        role.name = "晨星旅人";
        role.imageId = role.rawImageId = 100000;
        role.headId = 1;
        role.level = 12;
        role.hp = 420;
        role.hpMax = 480;
        role.mp = 150;
        role.mpMax = 160;
        role.physicalAttack = 75;
        role.physicalDefense = 34;
        role.agile = 36;
        role.map = _asked.GetValue(Options.Map);
        (role.nowPos, role.targetPos) = (new() { x = 15, y = 16 }, new() { x = 15, y = 16 });
        if (_asked.GetValue(Options.Auto))
            role.isAuto = role.autoCmd = 1;
        // Speak's 8000 and 9000, which it picks for a pet, lie outside this range.
        role.skills = [.. Common.m_Configs.Skill.Where(s => s is { isPassive: false, ID: < 7000 })
            .Select(s => new SkillInfo { skillId = s.ID, skillLevel = 1 })];
        var pet = PetMaker.Make(Common.m_Configs.GetMonsterByID(1001)!, 12);
        (pet.petIndex, pet.status) = (1, (long)PetStatus.BATTLE);
        // The key in Pets and the petIndex must agree. Only the first pet is given the battle
        // status here.
        Me.Pets[1] = pet;
        Me.Pets[2] = PetMaker.Make(Common.m_Configs.GetMonsterByID(1008)!, 12);
        Me.Pets[2].petIndex = 2;
        foreach (var item in Common.m_Configs.Item.Where(i => i.skillBattleId > 0).Take(6))
            _world.Bag.Give(Me, item.ID, 5);
        LocalGame.Enter();
        Until(() => StateMachine.Instance.CurrentState is Gaming);
        string[] others = ["月見草", "鐵壁", "風鈴", "小米粒"];
        // Select passes each name with its index from 0 to AddRole. A full team is the player and
        // four others, otherwise the player and one.
        if (HasOthers)
            _world.Teams.Form([Me, .. others.Take(IsFull ? others.Length : 1).Select(AddRole)]);
        Steps(1);
    }

    private bool IsFull => _asked.GetValue(Options.Full);
    private bool HasOthers => IsFull || _asked.GetValue(Options.Team);

    /// <summary>
    /// The number spreads looks and pets: 0 gives image 100060, head 4 and a pet from monster 1003,
    /// while 3 gives 100180, 10 and 1006.
    /// </summary>
    private Player AddRole(string name, int number)
    {
        var other = _world.Create(new() { name = name, imageId = 100060 + 40 * number, headId = 4 + 2 * number });
        other.Role.map = Me.Role.map;
        other.Role.nowPos = Me.Role.nowPos;
        other.Role.hp = 300;
        other.Role.hpMax = 300;
        if (IsFull)
        {
            other.Pets[1] = PetMaker.Make(Common.m_Configs.GetMonsterByID(1003 + number)!, 12);
            (other.Pets[1].petIndex, other.Pets[1].status) = (1, (long)PetStatus.BATTLE);
            // In a film nobody is there to command the others, so they act by themselves; played
            // by hand they do so only with the auto option.
            other.Role.isAuto = other.Role.autoCmd = Folder != null || _asked.GetValue(Options.Auto) ? 1 : 0;
        }

        // The client side learns of the role and connects it before the world is handed its login
        // request directly.
        var rid = other.Role.rid;
        Role.hadLoginRid[rid] = true;
        LocalGame.Connect(rid);
        _world.Receive(other, new Role_RoleLogin.request { loginRid = rid }, null);
        return other;
    }

    /// <summary>
    /// Watching live and replaying wait for their own states and return early. Every other choice,
    /// an unknown one included, ends in the common wait for Battle.
    /// </summary>
    private void Fight()
    {
        var kinds = Common.m_Configs.Monster;
        switch (_asked.GetValue(Options.Against))
        {
            case "boss":
                _world.Battles.Challenge(Me, new() { nameTn = kinds.First(k => k.ID == 1008).nameTn, imageId = 101008 });
                break;
            case "person":
                _world.Battles.Challenge(Me, new() { nameTn = "鐵壁", imageId = 100005 });
                break;
            case "duel":
                var other = _world.Create(new() { name = "月見草", imageId = 100010, headId = 2 });
                // LetOthersFinish passes over players who are not online, so the opponent needs
                // this for the end of the battle too.
                other.Online = true;
                other.Role.isAuto = 1;
                other.Role.hp = 400;
                other.Role.hpMax = 400;
                _world.Battles.StartDuel(Me, other);
                break;
            case "live":
                WatchOthers();
                return;
            case "replay":
                Replay();
                return;
            default:
                _world.Wild.Start(Me, [.. kinds.Where(k => k.ID > 1001).Take(IsFull ? 10 : 5)]);
                break;
        }

        Until(() => StateMachine.Instance.CurrentState is Battle);
    }

    private void WatchOthers()
    {
        GameUIManager.Instance.OpenUI<UIVideoScreen>(new UIVideoScreenParam(EVideoMode.Live));
        // The list needs some frames to fill; First throws if no cell is visible by then.
        Steps(1.5);
        GameUIManager.Instance.uiRoot.AllDown<UIVideoItemCtrl>().First(cell => cell.Node.ActiveInTree).btnOpen.Clicked.Raise();
        Until(() => StateMachine.Instance.CurrentState is Battle);
    }

    /// <summary>Of a duel that the list of recordings tells of.</summary>
    private void Replay()
    {
        const long duels = 2;
        _world.Receive(Me, new Other_GetVideos.request { type = duels, page = 1 }, null);
        // WatchBattle is given a path, so the recording has to be written out before the state
        // changes.
        var file = Path.Combine(Device.UserFolder, "replay");
        File.WriteAllText(file, _world.Recordings.Video("videos/battle1.video"));
        StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(file, ""));
        Until(() => StateMachine.Instance.CurrentState is WatchBattle);
    }

    /// <summary>Some time after its end the next one begins.</summary>
    private void Play()
    {
        const double rest = 8;
        // Outside the map this moment is renewed with every frame, so it marks when the last
        // battle was left: left at 100, the next begins just after 108.
        for (var fought = Clock.Now; _game.Step();)
        {
            // The loop steps the game directly and not through Step, so this has to be called
            // here.
            LetOthersFinish();
            if (StateMachine.Instance.CurrentState is not Gaming)
                fought = Clock.Now;
            else if (Clock.Now > fought + rest)
                Fight();
        }
    }

    private void Film(string folder)
    {
        // Names count from before the first wait: with 3 seconds of it the first picture is called
        // 03.00.
        var (begin, every) = (Clock.Now, _asked.GetValue(Options.Every));
        Steps(_asked.GetValue(Options.After) ?? 0);
        for (var i = 0; i < _asked.GetValue(Options.Times); i++)
        {
            Picture.Save(Path.Combine(folder, $"{Clock.Now - begin:00.00}.png"), Step);
            Steps(every);
        }
    }

    /// <summary>As a player does it: a button, perhaps a skill, and a click on a fighter.</summary>
    private void Speak()
    {
        const double thought = 0.6;
        var (home, logic) = (GameUIManager.Instance.GetUI<UIBattleHomeScreen>(), Singleton<BattleLogic>.Instance);
        var isRole = home?.IsChoosing == true;
        // Past this test, a false isRole means that the pet's skill window is open and the word is
        // for the pet.
        if (_words.Count == 0 || Clock.Now < _saidAt + thought
            || !isRole && GameUIManager.Instance.GetUI<UIBattleSelectSkillScreen>() == null)
            return;

        _saidAt = Clock.Now;
        var parts = _words.Dequeue().Split(':');
        // A place is there only if a part follows those the word needs: "skill:50:3" and
        // "attack:3" give 3, "skill:50" gives the default target.
        var place = parts.Length > (parts[0] == "skill" ? 2 : 1) ? int.Parse(parts[^1], CultureInfo.InvariantCulture)
            : logic.GetAttackDefaultBattleNo(0);
        // For a pet, each word but "skill" and "defense" becomes skill 8000; only the role presses
        // buttons.
        if (parts[0] == "skill" || !isRole)
            BattleCmdScreens.PickSkill(parts[0] switch
            {
                "skill" => long.Parse(parts[1], CultureInfo.InvariantCulture),
                "defense" => 9000,
                _ => 8000,
            }, 1, isRole ? RoleType.ROLE : RoleType.PET, BattleHandler.Instance.GetNowControlRid());
        else
            home!.Press(Enum.Parse<EBattleCmdType>(parts[0], ignoreCase: true));
        // Being busy keeps Steps from calling Speak again before this word is carried out.
        Steps(thought / 2, isBusy: true);
        // Of pets and things the first that is offered.
        var offered = GameUIManager.Instance.uiRoot;
        (offered.AllDown<BattlePetCellCtrl>().Find(c => c.Node.ActiveInTree)?.btn
            ?? offered.AllDown<BattleItemCellCtrl>().Find(c => c.Node.ActiveInTree)?.btn)?.Clicked.Raise();
        Steps(thought / 2, isBusy: true);
        // Cures and food are for the own side.
        int[] targets = [place, logic.GetAttackDefaultBattleNo(0), logic.GetRoleBattleNo(BattleHandler.Instance.GetNowControlRid())];
        // Exists stops at the first target that is accepted, so their order is the preference. If
        // none is, the word is used up all the same.
        _ = Array.Exists(targets, target => BattleHandler.Instance.CmdTargetRoleCallBack(target));
    }

    /// <summary>
    /// The limit is about 1800 frames, a minute of game time and not of real time. No commands are
    /// spoken meanwhile.
    /// </summary>
    private void Until(Func<bool> done)
    {
        for (var i = 0; !done(); i++)
        {
            if (i > 60 / Frame)
                throw new TimeoutException("The battle did not begin.");
            Step();
        }
    }

    private void Steps(double seconds, bool isBusy = false)
    {
        // Half a frame less absorbs rounding: for one second the end lies at 0.983, so frame 30 is
        // the last, even if the sum falls just short of 1. A word spoken on the way can run past
        // the end, since it takes 0.6 seconds itself.
        for (var end = Clock.Now + seconds - Frame / 2; Clock.Now < end;)
        {
            Step();
            if (!isBusy && StateMachine.Instance.CurrentState is Battle)
                Speak();
        }
    }

    private void Step()
    {
        _game.Step(Frame);
        LetOthersFinish();
    }

    /// <summary>They have no client of their own.</summary>
    private void LetOthersFinish()
    {
        // Without a team, the player's report that the battle has been played out is repeated for
        // everybody else online, such as the opponent in a duel. The list is copied first, so that
        // Receive may change Players.
        if (!HasOthers && Me.Requests.Exists(r => r is Battle_BattlePlayOver.request))
        {
            foreach (var other in _world.Players.Values.Where(p => p != Me && p.Online).ToList())
                _world.Receive(other, new Battle_BattlePlayOver.request(), null);
        }

        // A report left here would be answered again after the next frame.
        Me.Requests.Clear();
    }
}
