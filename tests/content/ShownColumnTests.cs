/*
 * Writes values into columns of the loaded tables and checks that the running game behaves
 * differently. A test usually takes a row, notes what the game shows, fills the column through
 * _columns, and looks again after a message, a window or a travel through _game. The rows come
 * from Common.m_Configs, the same tables the game reads, so a column has to be filled before the
 * step that reads it. Wear, Fight and Ship are the common ways to change the player's look, to
 * enter a battle and to provide a bundle.
 */
namespace Tests;

/// <summary>Columns that the sample world leaves empty: what players see once somebody fills them.</summary>
public sealed class ShownColumnTests : IDisposable
{
    /// <summary>
    /// Much is written into a column and then searched for in the result, so it must be a number
    /// that wouldn't turn up there anyway.
    /// </summary>
    private const int Glow = 1, Fox = 103002, Town = 101, Meadow = 102, Much = 77;

    private readonly Columns _columns = new();
    private readonly Rig _game = new();

    private static Configs Tables => Common.m_Configs;
    private RoleAttr Me => _game.Player.Role;

    /// <summary>
    /// The reverse of the order in which the fields are created: the game ends before the columns
    /// are disposed.
    /// </summary>
    public void Dispose()
    {
        _game.Dispose();
        _columns.Dispose();
    }

    /// <summary>The pictures that a turn shows, and what its actor does in it.</summary>
    [Theory]
    [InlineData(2, 25, nameof(SkillDefine.afterEffectDown))]
    [InlineData(1, 25, nameof(SkillDefine.afterEffectDown))]
    [InlineData(23, 0, nameof(SkillDefine.groupPhysicalImage))]
    [InlineData(1, 0, nameof(SkillDefine.remotePhysical))]
    [InlineData(1, 0, nameof(SkillDefine.onceFlag))]
    public void ASkillLooksAsItsRowSays(int skill, int actor, string column)
    {
        var scene = BattleScene.Instance;
        _game.Player.Send(new Battle_BattleInit.request { battleScene = new() { mode = 3, turn = 1, battleIndex = 1, battleMap = Town } });
        // Until gets a function that yields null as long as the wait goes on; here the cast gives
        // null in every state but Battle.
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        // The place is both the key and the offset of the second number: place 25 gets 101001 + 25
        // = 101026. The actors of the theory, 0 and 25, are both among them.
        var fighters = new[] { 0, 5, 25, 26 }.ToDictionary(place => (long)place, place => RandomTurns.Fighter(place, 101001 + place));
        _game.Player.Send(new Battle_BattleRoleInfo.request { battleRoleInfo = fighters });
        Play();                                                            // They have come in by then.
        // What the turn looks like with the row as shipped; the same turn is played again once the
        // column is filled.
        var plain = Play();
        // The columns have different types, so the value is chosen by name. A flag such as
        // onceFlag falls through to the last arm and becomes true.
        _columns.Fill(Tables.GetSkillByID(skill)!, column, column switch
        {
            nameof(SkillDefine.afterEffectDown) => new skillEffect { effectId = 161009 },
            nameof(SkillDefine.groupPhysicalImage) => new List<long> { 100005 },
            nameof(SkillDefine.remotePhysical) => (long)Glow,
            _ => true,
        });
        Assert.NotEqual(plain, Play());

        // Plays one turn and sums it up as text: the pictures seen, a colon, then the actor's
        // actions in order. Two turns can thus be compared as plain strings.
        string Play()
        {
            // Sixty frames of 0.1 let the previous turn, or the entrance, run out before anything
            // is recorded.
            _game.Frames(60, 0.1);
            // An older Battle_BattlePlayOver would otherwise end the loop below before its first
            // frame.
            _game.Player.Requests.Clear();
            // The comparisons bind tighter than !=, so this keeps the places on the other side
            // from the actor.
            var defenders = fighters.Keys.Where(place => place < BattleNum.SIDE_MAX != actor < BattleNum.SIDE_MAX);
            _game.Player.Send(new Battle_BattleCmdSeq.request
            {
                battleScene = new() { turn = 1 },
                battleSeq = [new()
                {
                    attackNos = [actor],
                    skillInfo = new() { skillType = (long)BattleCmd.MAGIC, skillId = skill, skillLevel = 1 },
                    damageInfos = [.. defenders.Select(place => new Battle_BattleCmdSeq.request.BattleSeqDamage
                        { defenseDamages = [new() { battleNo = place, damage = 1 }] })],
                }],
            });
            // The set drops repeats and sorts, so neither the order nor the duration of pictures
            // counts. The list keeps the order of actions.
            var (seen, deeds) = (new SortedSet<long>(), new List<ActionEnum>());
            // Ends when the client reports that the turn is over, or after 600 frames of 0.05,
            // which is 30 seconds of game time.
            for (var i = 0; i < 600 && !_game.Player.Requests.Exists(q => q is Battle_BattlePlayOver.request); i++)
            {
                _game.Frames(1, 0.05);
                seen.UnionWith(Scenes.All<RoleBattleEvent>().SelectMany(f => f.m_AllShowImageInfos).Select(picture => picture.m_ImageId));
                var deed = scene.m_battleRoleGo[actor].Get<RoleBattleEvent>()!.GetAction();
                // Adds an action only when it changes: idle, idle, attack, idle becomes idle,
                // attack, idle. For the empty list the default is MAX, so the first action differs
                // from it and is added.
                if (deeds.LastOrDefault(ActionEnum.MAX) != deed)
                    deeds.Add(deed);
            }

            return $"{string.Join(' ', seen)}: {string.Join(' ', deeds)}";
        }
    }

    [Fact]
    public void AnAuraMayHaveParticlesBeforeTheFigure()
    {
        // The bundle has to be in place before the aura is worn, since the figure's particles are
        // loaded from it.
        Ship("newarua_1", "newarua_1.ui", Effect("newarua_1"));
        var row = Tables.GetAruaByID(1)!;
        Wear(new() { useAruaId = row.ID });
        var plain = Parts();
        // Taking the aura off first makes the next Wear a change of look, which builds the aura
        // from the filled row.
        Wear(new() { useAruaId = 0 });
        _columns.Fill(row, nameof(row.frontparticleName), 1);
        Wear(new() { useAruaId = row.ID });
        Assert.Equal(plain + 1, Parts());

        static int Parts() => Figure.Node.AllDown<AruaOrderMgr>().Count();
    }

    [Fact]
    public void ParticlesSurroundTheFigureInWindowsAsOnTheMap()
    {
        Ship("newarua_1", "newarua_1.ui", Effect("newarua_1"));
        Wear(new() { useAruaId = Tables.Arua.First(row => row.particleName == 1).ID });
        _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        _game.Frames(10);
        // OfType also drops the nulls of cameras that show no such figure. The query is lazy and
        // runs anew for each assertion below.
        var inWindow = UIRoleCameraMgr.Instance.list.Select(module => module.camera.Node.Down<UIRoleNormalEvent>()).OfType<RoleFigure>();
        // The figure on the map is held to the same rule as those in windows: its particles are at
        // the height of its pivot, within 0.01.
        Assert.All(inWindow.Append(Figure), figure =>
            Assert.Equal(figure.m_PrivotRolePos.Y, figure.Node.Down<AruaOrderMgr>()!.Node.Position.Y, 0.01f));
        // Needed because the appended map figure alone would satisfy the check above.
        Assert.NotEmpty(inWindow);
    }

    [Fact]
    public void AnAuraMayHaveParticlesInWindows()
    {
        Ship("particle_glow", "Particle_1.ui", Effect("Particle_1"));
        var row = Tables.GetAruaByID(1)!;
        // The same figure is initialised twice, so the two counts differ only by what the row
        // adds.
        var figure = Common.m_GoManager.getUiRoleNomalGo()!.Get<UIRoleNormalEvent>()!;
        figure.Init(Preview(), Vector3.One);
        var plain = figure.Node.AllDown<Particles>().Count();
        _columns.Fill(row, nameof(row.particleId), (long)Glow);
        figure.Init(Preview(), Vector3.One);
        Assert.True(figure.Node.AllDown<Particles>().Count() > plain);

        // Gives a new Role on each call, so that the second Init doesn't receive the object it
        // already had. The type is UIRole, as for figures in windows.
        Role Preview() => new() { roleAttr = new() { imageId = Me.imageId, roleType = (long)RoleType.UIRole, useAruaId = row.ID } };
    }

    [Fact]
    public void ATitleStandsWhereItsRowSays()
    {
        const int look = 101001;
        // The title's position is measured on a figure of known size, so its bundle is shipped
        // before the look is worn.
        ShipFigure(look);
        var row = Tables.GetTileByID(1)!;
        Wear(new() { imageId = look, useTileId = row.ID });
        var plain = Figure.m_Tile.Position;
        Wear(new() { useTileId = 0 });
        _columns.Fill(row, nameof(row.offsetX), 0.5f);
        _columns.Fill(row, nameof(row.offsetY), 0.25f);
        Wear(new() { useTileId = row.ID });
        // The title must have moved by exactly the two offsets, 0.5 along X and 0.25 along Y, from
        // where it stood with the unfilled row.
        Assert.True(Vector3.Distance(plain + new Vector3(0.5f, 0.25f, 0), Figure.m_Tile.Position) < 0.01f);
    }

    /// <summary>Some are effects, others plates.</summary>
    [Fact]
    public void OneTitleTakesThePlaceOfAnother()
    {
        const int effect = 1, plate = 7;
        // Without an animation the title is shown as a plate, which gives the test one title of
        // either sort.
        _columns.Fill(Tables.GetTileByID(plate)!, nameof(TileDefine.animaId), 0);
        Wear(new() { useTileId = effect });
        Wear(new() { useTileId = plate });
        // The plate has replaced the effect; the steps below check the opposite direction.
        Assert.Null(Figure.m_roleTile);
        var plates = Plates();
        Wear(new() { useTileId = effect });
        Assert.Equal(plates - 1, Plates());

        // Counts by the start of the name, which would fit RoleTile_70 as well; the test therefore
        // compares two counts instead of expecting zero.
        static int Plates() => RoleUIMgr.Instance.m_Canvas.Node.Children.Count(node => node.Name.StartsWith($"RoleTile_{plate}"));
    }

    [Fact]
    public void AMountMayTurnItsRiderIntoSomebodyElse()
    {
        var row = Tables.GetRideByID(Fox)!;
        // The first image of the first list and the first image of the last list, one for each
        // sex.
        var (man, woman) = ((long)RoleDefine.m_RoleMetamoList[0][0], (long)RoleDefine.m_RoleMetamoList[^1][0]);
        // As long as specilChange is empty, the rider's image comes back unchanged.
        Assert.Equal((man, woman), (RoleLogic.GetSpecilRideImage(man, row), RoleLogic.GetSpecilRideImage(woman, row)));
        _columns.Fill(row, nameof(row.specilChange), new rideInfo { reRole = roleDef.role3, LastRole = roleDef.role9 });
        Assert.NotEqual(man, RoleLogic.GetSpecilRideImage(man, row));
        Assert.NotEqual(woman, RoleLogic.GetSpecilRideImage(woman, row));
    }

    [Fact]
    public void SomeMountsAreInNoList()
    {
        // The kind has to be found before nosee is set, because afterwards the mount is in no list
        // by which to find it.
        var kind = Tables.PetData.Find(row => Listed(row).Exists(ride => ride.ID == Fox))!;
        _columns.Fill(Tables.GetRideByID(Fox)!, nameof(RideDefine.nosee), true);
        Assert.DoesNotContain(Listed(kind), ride => ride.ID == Fox);

        List<RideDefine> Listed(PetDataDefine row) => DataManager.Instance.GetRidesByType(row.ID, false, Me.rid);
    }

    /// <summary>Mount and rider may come as one picture, which stands for the mount in battles.</summary>
    [Theory]
    [InlineData(nameof(RideDefine.douding))]
    [InlineData(nameof(RideDefine.saiyaren))]
    [InlineData(nameof(RideDefine.bianzinan))]
    [InlineData(nameof(RideDefine.kuge))]
    [InlineData(nameof(RideDefine.xiongp))]
    [InlineData(nameof(RideDefine.panzi))]
    [InlineData(nameof(RideDefine.doudingnv))]
    [InlineData(nameof(RideDefine.xiongpinv))]
    [InlineData(nameof(RideDefine.maozinv))]
    [InlineData(nameof(RideDefine.duanfajianv))]
    [InlineData(nameof(RideDefine.shotaonv))]
    [InlineData(nameof(RideDefine.lamei))]
    public void AMountIsKnownByThePictureOfItsRider(string character)
    {
        // The picture of mount and rider together gets the number 77 in the column of one
        // character.
        _columns.Fill(Tables.GetRideByID(Fox)!, character, Much);
        Fight();
        var figure = BattleScene.Instance.m_battleRoleGo[0].Get<RoleBattleEvent>()!;
        // Set directly on the fighter at place 0; ChangeImage then has to look the picture up
        // among the mounts.
        figure.m_Role.roleAttr.ridePetImage = Much;
        figure.ChangeImage();
        // The figure shows the mount's own ID, 103002, and not the 77 it was given.
        Assert.Equal(Fox, figure.GetRoleShowImageByType(RoleImageType.ROLE)!.m_ImageId);
    }

    /// <summary>Maps may have an effect of their own, and let everybody walk anywhere.</summary>
    [Fact]
    public void AMapIsAsItsRowSays()
    {
        const string snow = "own_snow";
        // A layout of a single node is enough, since the test only looks for a node whose name
        // begins like the bundle.
        Ship(snow, snow + ".ui", "node 10x10"u8.ToArray());
        // A node made as an obstacle. It is asked twice, and only the map that the player is on
        // can change its answer.
        var wall = new AStarPathNode(1, 1, true);
        Assert.False(wall.IsWalkable(null));
        _columns.Fill(Tables.GetMapNameByID(Meadow)!, nameof(MapNameDefine.txName), snow);
        _columns.Fill(Tables.GetMapNameByID(Meadow)!, nameof(MapNameDefine.specilInfo), new weatherInfo { selfAoiMode = true });
        // Travelling comes after both columns are filled, so that the map is entered with them.
        _game.World.Walking.Travel(_game.Player, Meadow, 10, 10);
        _game.Until(() => Singleton<MapLogic>.Instance.m_CurMapInfo is { mapId: Meadow } map ? map : null);
        // The map's effect is looked for in the background of a battle, which exists only once a
        // fight has begun.
        Fight();
        Assert.True(wall.IsWalkable(null));
        Assert.NotNull(CameraMgr.Instance.m_fightBg!.Node.Children.FirstOrDefault(node => node.Name.StartsWith(snow)));
    }

    [Fact]
    public void AStopMayBeReachedByFlight()
    {
        // The pattern fits only a task with exactly one stop, and that in the town, so that the
        // filled stop is the one the role heads for.
        var task = Tables.Task.Find(row => row.taskNavigate is [{ map: Town }])!;
        var role = Singleton<Role>.Instance;
        // The task is entered as accepted by hand, without a message from the server.
        role.taskInfos[task.ID] = new() { taskId = task.ID, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        _columns.Fill(task.taskNavigate[0], nameof(taskNavigate.fly), true);
        RoleNavigate.Instance.TaskNavigate(task.ID);
        Assert.Equal(task.ID, _game.Sent<Task_RequestNavigate.request>().taskId);
    }

    [Fact]
    public void ATaskMayAskBeforeTheRoleSetsOut()
    {
        var task = Tables.Task.Find(row => row.taskNavigate is [{ map: Town }])!;
        var role = Singleton<Role>.Instance;
        _columns.Fill(task, nameof(TaskDefine.IsNavigation), true);
        // The assignment records the task with the role and passes the same object on to Go.
        TaskSteps.Go(role, role.taskInfos[task.ID] = new() { taskId = task.ID, taskStatus = (long)SprotoType.TaskStatus.ACCEPT });
        // Filling IsNavigation puts a question in between: the role sets out only after the click
        // on the button.
        Assert.False(role.isNavigate);
        _game.Click("UIConfirmMsgBox/mBtn");
        Assert.True(role.isNavigate);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnOfferMayBeBoughtAsAThing(bool asThing)
    {
        _columns.Fill(Tables.GetConfig(), nameof(ConfigDefine.rechargeGiveItem), asThing);
        var role = Singleton<Role>.Instance;
        // Enough points that the purchase isn't refused for want of them.
        role.roleAttr.cashPoint = 100_000;
        CashPoints.AskToBuy(Tables.TradeReCharge[0], role);
        _game.Click("UIConfirmMsgBox/mBtnYes");
        // The setting decides which of two requests leaves the client; Find yields null until the
        // right one has been sent.
        _game.Until(() => _game.Player.Requests
            .Find(q => asThing ? q is Other_BuyRechargeItem.request : q is ReCharge_rechargeAction.request));
    }

    [Fact]
    public void AddressesAreAsTheTablesSay()
    {
        const string domain = "accounts.example";
        var offer = Tables.NewReChargeNomal[0];
        _columns.Fill(Tables.GetConfig(), nameof(ConfigDefine.aliyunDunDomain), domain);
        _columns.Fill(offer, nameof(offer.xsollaName), "a gift");
        DataManager.Instance.openNewPaypalUrl("https://pay.example/?id=1", offer.ID);
        Assert.Equal(domain, NetDataManager.Instance.GetConnectIp(false));
        // The name is escaped for the address, so the space in "a gift" becomes %20. The last
        // opened address is the one checked.
        Assert.EndsWith("&itemname=a%20gift", _game.Window.Opened[^1].AbsoluteUri);
    }

    [Fact]
    public void RankedPetsMayHideWhatTheyAreWorth()
    {
        _game.Open<UIBillboardScreen>();
        Assert.Equal("4321", Shown());
        _columns.Fill(Tables.GetConfig(), nameof(ConfigDefine.HideRankAttribute), true);
        Assert.Equal("****", Shown());

        // Hands the client a server's answer directly and reads the label it fills, so the same
        // answer can be shown with and without the setting.
        string Shown()
        {
            MessageDispatch.Take(new Rank_GetRankDetailInfo.response { petInfo = new() { petId = 1001, physicalAttack = 4321 } }, Me.rid);
            return _game.Find("UIBillboard/txtAtc").Get<Label>()!.Text;
        }
    }

    [Fact]
    public void AThingMayAskForAnother()
    {
        const int medicine = 2011;
        var row = Tables.GetItemByID(medicine)!;
        _game.World.Bag.Give(_game.Player, medicine, 1);
        // The column belongs to the script behind the item, not to the item's own row.
        _columns.Fill(Tables.GetItemScriptByID(row.scripts[0])!, nameof(ItemScriptDefine.selectItemType), 1);
        _game.Open<UIBagPanelScreen>();
        // Single requires that the bag holds exactly one stack of this medicine.
        var index = _game.Player.Items.Values.Single(item => item.itemId == medicine).itemIndex;
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(medicine, row.scripts[0], index, 1);
        _game.Until(GameUIManager.Instance.GetUI<UISelectItemMsgBoxScreen>);
    }

    /// <summary>Each piece keeps the elements that its kind has.</summary>
    [Theory]
    [InlineData(nameof(ItemDefine.earth))]
    [InlineData(nameof(ItemDefine.water))]
    [InlineData(nameof(ItemDefine.fire))]
    [InlineData(nameof(ItemDefine.wind))]
    public void AThingMayHaveElements(string column)
    {
        const int amulet = 1110;
        _columns.Fill(Tables.GetItemByID(amulet)!, column, Much);
        // The piece is made after the column is filled, because it takes over the elements of its
        // kind at that moment.
        var made = _game.World.Bag.Make(amulet, 1).Single();
        var page = (UIItemDetailsCtrl)_game.Open<UIItemDetailsScreen>(new UIItemDetailsParam(amulet, made, EUIItemMode.Look, Me.rid)).ctrl;
        // Exactly one of the four places may be active, so a further element in the amulet's row
        // would fail here.
        var shown = Assert.Single(new[] { page.objEarth, page.objWater, page.objFire, page.objWind }, place => place.Active);
        Assert.Contains(shown.AllDown<Label>(), label => label.Text == $"{Much}");
    }

    [Fact]
    public void LoadingHasPicturesOfItsOwn()
    {
        const string sea = "own_sea";
        // The width of 20 serves as the mark by which the picture is recognised below.
        Ship(sea, sea + ".png", new Bitmap(20, 10).ToPng());
        _columns.Fill(Tables.GetUiManagerByID("UILoading")!, nameof(UiManagerDefine.rankStringList), new List<string> { sea });
        var shown = _game.Open<UILoadingScreen>(new UILoadingScreenParam("")).ctrl as UILoadingCtrl;
        Assert.Equal(20, shown!.imgBg.Sprite!.Area.Width);
    }

    [Theory]
    [InlineData(nameof(SkillAttrDefine.luckFix))]
    [InlineData(nameof(SkillAttrDefine.charmFix))]
    [InlineData(nameof(SkillAttrDefine.attackCountFix))]
    public void WhatALookIsWorthIsTold(string column)
    {
        var row = Tables.SkillAttr[0];
        _columns.Fill(row, column, Much);
        Assert.Contains(RoleLogic.GetAttributes(row), told => told.Value == Much);
    }

    /// <summary>A species may shine in the handbook.</summary>
    [Fact]
    public void ASpeciesMayShine()
    {
        // Every species is filled, so it doesn't matter which one the handbook shows.
        Tables.Monster.ForEach(kind => _columns.Fill(kind, nameof(kind.lightEffectId), 1));
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Manual, (int)Tables.PetData[0].PetId[0]));
        _game.Until(() => Scenes.All<UIRoleNormalEvent>().FirstOrDefault(figure => figure.m_Role.roleAttr.lightEffectId == 1));
    }

    [Fact]
    public void TeachersMayKnowMoreThanTheFirstLevel()
    {
        // The pattern looks at the first skill on offer only, which is the one whose level is
        // raised next.
        var teacher = Tables.Npc.Find(npc => npc.npcArgs is [{ skillId: 10 }, ..])!;
        _columns.Fill(teacher.npcArgs[0], nameof(npcArgs.skillLevel), 2);
        var window = _game.Open<UIPetSkillStoreScreen>(new UIPetSkillStoreScreenParam(teacher.ID));
        // The second level shows as a Roman number at the end of a label.
        Assert.Contains(window.ctrl.Node.AllDown<Label>(), label => label.Text.EndsWith("II", StringComparison.Ordinal));
    }

    private static RoleNormalEvent Figure => Singleton<MainLogic>.Instance.m_MainRoleScript!;

    private static byte[] Effect(string name) => File.ReadAllBytes(Path.Combine(Stage.Source, "content", "effects", name + ".ui"));

    /// <summary>
    /// Writes a figure bundle whose "Anima" text has one line per direction, from "0,0,3,100,1" to
    /// "0,7,3,100,1".
    /// </summary>
    private static void ShipFigure(int image) =>
        FigureStage.Ship(Common.GetAssetBundleUpdatePath($"char{image}.assetbundle"), image, "1:10x20",
            ("Anima", string.Join('\n', Enumerable.Range(0, 8).Select(dir => $"0,{dir},3,100,1"))));

    /// <summary>
    /// Writes a bundle with a single entry to the update path, under the name with ".assetbundle"
    /// added. The directory is created first, as a new world may not have it; offsetValue is the
    /// one the asset loader defines.
    /// </summary>
    private static void Ship(string bundle, string name, byte[] content)
    {
        Directory.CreateDirectory(Common.GetAssetBundleUpdatePath(""));
        Bundle.Write(Common.GetAssetBundleUpdatePath(bundle + ".assetbundle"), AssetBundleMgr.offsetValue, [(name, content)]);
    }

    /// <summary>
    /// Sends the look as the server would and runs 30 frames, so that the figure has changed when
    /// the caller looks. The rid is written into the given object, which makes the message apply to
    /// the player's own role.
    /// </summary>
    private void Wear(RoleAttr look)
    {
        look.rid = Me.rid;
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = look });
        _game.Frames(30);
    }

    /// <summary>
    /// Starts a fight against the first four monsters and returns once it is set up. Being in the
    /// Battle state isn't enough: callers read the fighters and the background, so initFinishFlag
    /// must be set too. Returning this only serves as a value that isn't null.
    /// </summary>
    private void Fight()
    {
        _game.World.Wild.Start(_game.Player, [.. Tables.Monster.Take(4)]);
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && BattleScene.Instance.initFinishFlag ? this : null);
    }
}
