namespace Server;

/// <summary>What a fighter is to do in this turn.</summary>
internal sealed record Order(BattleCmd Command, long Target, string Arg = "", string ArgEx = "")
{
    /// <summary>Nobody has given it.</summary>
    public bool IsByItself { get; init; }
}

/// <summary>Somebody who takes part in a battle.</summary>
internal sealed class Fighter
{
    internal const int PetOrder = 5;

    /// <summary>Companions who grow by more are stronger than others of their level.</summary>
    private const int UsualGrowth = 24;

    /// <summary>How many times a pet's attack, defence and agility count in battle when it fights for a player; of a blow it feels such a
    /// part. So it is a match for its owner at every level, with the life that it has everywhere. Wild ones have rules of their own. The
    /// page of pets names the number.</summary>
    private const int WorthToOwner = 5;

    /// <summary>From this level on each adds a tenth to how many times its attack counts, until it is grown: by then roles have found
    /// much better weapons.</summary>
    private const int Sharper = 25;

    /// <summary>How much of a blow wild pets feel, in percent: they have less life than roles, and keep it when they are caught.</summary>
    internal const double FeltByWild = 62.5;

    /// <summary>How much of their might and hide wild pets have at first, in percent; each level adds one more, as roles find better
    /// gear, until they are grown.</summary>
    private const int YoungMight = 50, YoungHide = 55, FullGrown = 50;

    public readonly long Place;

    /// <summary>A record of its own: what the role or the pet is worth comes in by <see cref="Follow()"/>,
    /// what is left of its life goes out by <see cref="Keep"/>.</summary>
    public readonly RoleAttr Attr;

    public Player? Player;
    public PetInfo? Pet, Ridden;

    /// <summary>The life of what the role rides, which takes a part of each blow.</summary>
    public RoleAttr? Mount;

    public MonsterDefine? Kind;
    public long Attack, Defense, Speed, Block;

    /// <summary>How much it still keeps off; the rest of the battle, or until it is used up.</summary>
    public long Shield;

    /// <summary>The kind of weapon that it shoots or throws; 0 for those who strike.</summary>
    public int Missile;
    public Order? Order;
    public bool IsGone, IsGuarding, HasCried, HasCalled, IsBoss;

    /// <summary>It has begun this turn with more than half of its life.</summary>
    public bool IsFresh;

    /// <summary>Some strengthened things are worth more against people.</summary>
    public bool IsDuelling;

    /// <summary>Its player has gone; the others see it run away in the next turn.</summary>
    public bool IsMissed;

    /// <summary>Came in the middle of this turn: whoever watches meets it only there.</summary>
    public bool IsNew;
    public readonly Dictionary<long, BuffInfo> States = [];

    /// <summary>How often it has used each skill in this battle.</summary>
    public readonly Dictionary<long, long> Uses = [];

    private List<SkillUseTimesInfoEx> UsesSoFar =>
        [.. Uses.Select(use => new SkillUseTimesInfoEx { skillBattleId = use.Key, times = use.Value })];

    /// <summary>The skills that work only so often in one battle, also those that it hasn't used yet.</summary>
    private List<SkillLimitInfoEx> Limits =>
    [
        .. from skill in Attr.skills.OrEmpty()
           let row = Player?.World.Tables.GetSkillBattleByID(skill.BattleId)
           where row?.limitTime?.num > 0
           select new SkillLimitInfoEx { skillId = skill.skillId, skillLevel = skill.skillLevel, times = Uses.GetValueOrDefault(row.ID) },
    ];

    private Fighter(long place, RoleAttr attr) => (Place, Attr) = (place, attr);

    /// <summary>Stands behind somebody whose pet it is.</summary>
    public bool IsTame;

    public bool IsWild => Kind != null && !IsBoss && !IsTame;
    public bool IsUp => !IsGone && Attr.hp > 0;

    /// <summary>Its player can still tell it what to do in this turn.</summary>
    public bool AwaitsOrder => Player != null && Order == null && IsUp;

    public bool IsBelow => Place < 20;
    public bool IsCharacter => Attr.roleType == (long)RoleType.ROLE;

    /// <summary>A role, or somebody of the sample world; no pet.</summary>
    public bool IsPerson => Attr.roleType is (long)RoleType.ROLE or (long)RoleType.NPC;

    public static Fighter Of(Player player, long place, bool isDuel = false)
    {
        var role = player.Role;
        var ridden = role.ridePetImage > 0 ? player.Pets.Values.FirstOrDefault(pet => pet.status == (long)PetStatus.RIDE) : null;
        return new Fighter(place, new()
        {
            rid = role.rid,
            roleType = (long)RoleType.ROLE,
            imageId = role.imageId,
            map = role.map,
            hp = Math.Max(1, role.hp),
            hpMax = role.hpMax,
            mp = role.mp,
            guildId = role.guildId,
            guildName = role.guildName,
            teamIndex = role.teamIndex,
        })
        {
            Player = player,
            IsDuelling = isDuel,
            Ridden = ridden,
            Mount = ridden == null ? null : new() { hp = Math.Max(1, ridden.hp), hpMax = Math.Max(1, ridden.hpMax) },
        }.Dressed(role).Follow();
    }

    /// <summary>Wears and rides in the battle what it does on the map, and was reborn as often.</summary>
    private Fighter Dressed(RoleAttr role)
    {
        Attr.trans = role.trans;
        Attr.ridePetImage = role.ridePetImage;
        Attr.useAruaId = role.useAruaId;
        Attr.useWingId = role.useWingId;
        Attr.useTrailId = role.useTrailId;
        Attr.lightEffectId = role.lightEffectId;
        Attr.itemAruaUseId = role.itemAruaUseId;
        Attr.itemAruaUseIdA = role.itemAruaUseIdA;
        return this;
    }

    /// <summary>One that is called into a battle again comes with the wounds that it has from there.</summary>
    public static Fighter Of(Player owner, PetInfo pet, long rolePlace, long? life = null) =>
        new Fighter(rolePlace + PetOrder, new()
        {
            rid = owner.Role.rid,
            roleType = (long)RoleType.PET,
            imageId = pet.ImageIn(owner.World.Tables),
            sroleId = pet.petId,
            hp = Math.Max(1, life ?? pet.hp),
            hpMax = Math.Max(1, pet.hpMax),
            mp = pet.mp,
            useAruaId = pet.petUseAruaId,
            lightEffectId = pet.lightEffectId,
        })
        {
            Player = owner,
            Pet = pet,
        }.Follow();

    /// <summary>Takes over what its role or pet is worth by now: what it wears, has learned or was given. Its wounds stay.</summary>
    public Fighter Follow()
    {
        if (Player == null)
            return this;
        if (Pet != null)
            Follow(Player, Pet);
        else
            Follow(Player);
        return this;
    }

    private void Follow(Player player)
    {
        var (role, strength) = (player.Role, Equipment.StrengthOf(player, IsDuelling));
        Grow(role.hpMax + strength[0], role.mpMax);
        Attr.name = role.name;
        Attr.level = role.level;
        Attr.earth = role.earth;
        Attr.water = role.water;
        Attr.fire = role.fire;
        Attr.wind = role.wind;
        Attr.physicalHit = role.physicalHit;
        Attr.physicalDodge = role.physicalDodge;
        Attr.physicalCrit = role.physicalCrit;
        Attr.skills = player.Belongings.Skills;
        Missile = Equipment.MissileOf(player);
        Attr.isRemoteWeapon = Missile > 0;
        Attack = role.physicalAttack + strength[1];
        Defense = role.physicalDefense + strength[2];
        Speed = role.agile + strength[3];
        Block = player.World.Equipment.BlockOf(player);
    }

    private void Follow(Player owner, PetInfo pet)
    {
        var gifts = pet.skills.OrEmpty().SelectMany(s => Equipment.Lasting(owner.World.Tables, s.skillId, s.skillLevel)).ToList();
        var elements = pet.ElementsIn(owner.World.Tables);
        var level = Math.Min(pet.level, owner.Role.HighestLed);
        var (life, attack, defence, agility) = pet.GrownTo(level);
        Grow(life + gifts.Sum(gift => gift.hpMaxFix), pet.mpMax);
        Attr.name = pet.name;
        Attr.trans = pet.trans;
        Attr.level = pet.level;
        Attr.earth = elements[0];
        Attr.water = elements[1];
        Attr.fire = elements[2];
        Attr.wind = elements[3];
        Attr.physicalHit = gifts.Sum(gift => gift.physicalHitFix);
        Attr.physicalDodge = gifts.Sum(gift => gift.physicalDodgeFix);
        Attr.physicalCrit = gifts.Sum(gift => gift.physicalCritFix);
        Attr.skills = pet.skills;
        Attack = attack * (10 * WorthToOwner + Math.Clamp(level, Sharper, FullGrown) - Sharper) / 10
            + gifts.Sum(gift => gift.physicalAttackFix);
        Defense = WorthToOwner * defence + gifts.Sum(gift => gift.physicalDefenseFix);
        Speed = WorthToOwner * agility + gifts.Sum(gift => gift.agileFix);
        Block = gifts.Sum(gift => gift.blockFix);
    }

    /// <summary>How much it feels of somebody's strength that hurts or heals it. There is always something. What a meal restores is written
    /// on it, and holds for all.</summary>
    public long Feels(long might) => Math.Max(1, Pet == null ? might : might / WorthToOwner);

    /// <summary>As hurt as before, and whoever has fallen stays so.</summary>
    private void Grow(long life, long magic)
    {
        life = Math.Max(1, life);
        if (Attr.hp > 0)
            Attr.hp = ShareOf(Attr.hp, Attr.hpMax, life);
        (Attr.hpMax, Attr.mpMax) = (life, magic);
        Attr.mp = Math.Min(Attr.mp, magic);
    }

    /// <summary>A pet that has fallen doesn't come into the battle again.</summary>
    public void KeepReadiness()
    {
        if (Pet != null)
            Pet.battleHp = Attr.hp > 0 ? ShareOf(Attr.hp, Attr.hpMax, Pet.hpMax) : 0;
    }

    /// <summary>Gives its life and magic back to the role or the pet. Nobody is dead outside of the battle.</summary>
    public void Keep()
    {
        KeepReadiness();
        // Duels leave everybody as he came, or friends would heal each other.
        if (IsDuelling)
            return;
        if (Ridden != null)
            Ridden.hp = Math.Max(1, Mount!.hp);
        if (Pet != null)
            (Pet.hp, Pet.mp) = (Math.Max(1, Pet.battleHp), Attr.mp);
        else if (Player != null)
            (Player.Role.hp, Player.Role.mp) = (ShareOf(Attr.hp, Attr.hpMax, Player.Role.hpMax), Attr.mp);
    }

    public static Fighter Of(MonsterDefine kind, long level, long place)
    {
        var pet = PetMaker.Make(kind, level, kind.fightArg.initArg > 0 ? kind.fightArg : kind.growArg);
        var attr = new RoleAttr
        {
            roleType = (long)RoleType.MONSTER,
            sroleId = kind.ID,
            name = kind.Name,
            imageId = kind.imageId,
            level = level,
            hp = pet.hpMax,
            hpMax = pet.hpMax,
            mp = pet.mp,
            mpMax = pet.mp,
            earth = pet.earth,
            water = pet.water,
            fire = pet.fire,
            wind = pet.wind,
            skills = pet.skills,
        };
        return new(place,
            attr)
        {
            Kind = kind,
            Attack = Might(pet) * (YoungMight + Math.Min(level, FullGrown)) / 100,
            Defense = Hide(pet) * (YoungHide + Math.Min(level, FullGrown)) / 100,
            Speed = Haste(pet),
        };
    }

    /// <summary>Somebody who stands for himself: a person of the sample world, or a traveller.</summary>
    public static Fighter Of(string name, long image, long level, long place)
    {
        var life = 70 + 24 * level;
        var attr = new RoleAttr
        {
            roleType = (long)RoleType.NPC,
            name = name,
            imageId = image,
            level = level,
            hp = life,
            hpMax = life,
            mp = 50 + 5 * level,
            mpMax = 50 + 5 * level,
            skills = [new() { skillId = 10, skillLevel = 1 }, new() { skillId = 31, skillLevel = 1 }],
        };
        return new(place, attr) { Attack = 18 + 3 * level, Defense = 10 + 2 * level, Speed = 12 + 2 * level };
    }

    /// <summary>One of those who walk about.</summary>
    public static Fighter Of(RoleAttr who, long level, long place) => Of(who.name, who.imageId, level, place).Dressed(who);

    /// <summary>A companion, as strong as somebody of its owner's level.</summary>
    public static Fighter Of(PartnerDefine partner, long level, long place)
    {
        var companion = Of("", partner.imageId, level, place);
        var (attr, of, grow) = (companion.Attr, partner.property ?? new(), partner.growArg ?? new());
        (attr.roleType, attr.sroleId) = ((long)RoleType.PARTNER, partner.ID);
        attr.earth = of.earth;
        attr.water = of.water;
        attr.fire = of.fire;
        attr.wind = of.wind;
        attr.hp = attr.hpMax = Grown(attr.hpMax, grow.vitArg);
        companion.Attack = Grown(companion.Attack, grow.atkArg);
        companion.Defense = Grown(companion.Defense, grow.defArg);
        companion.Speed = Grown(companion.Speed, grow.dexArg);
        attr.skills = [.. partner.skills.OrEmpty().Select(s => new SkillInfo { skillId = s.skillId, skillLevel = s.skillLevel })];
        return companion;

        static long Grown(long value, int growth) => growth > 0 ? Math.Max(1, value * growth / UsualGrowth) : value;
    }

    // Those of the wild, and of people who have no values to raise them by.
    private static long Might(PetInfo pet) => 2 * pet.physicalAttack + 12;
    private static long Hide(PetInfo pet) => pet.physicalDefense * 3 / 4 + 7;
    private static long Haste(PetInfo pet) => pet.agile * 6 / 5 + 5;

    /// <summary>The same part of another whole, but always something.</summary>
    public static long ShareOf(long life, long whole, long other) => Math.Max(1, (life * other + whole / 2) / Math.Max(1, whole));

    /// <summary>Much stronger than others of its kind, but patient with the youngest, who have little yet to hold against it.</summary>
    public Fighter AsBoss()
    {
        Attr.hp = Attr.hpMax = Attr.hpMax * 3;
        Attack = Attack * Math.Min(Attr.level, 10) / 5;
        IsBoss = true;
        return this;
    }

    /// <summary>As he is now: whoever comes in the middle of a turn may be struck before its end, when the record is sent.</summary>
    public BattleRoleInfo Record(bool canCommand)
    {
        Attr.skillLimitInfo = Limits;
        return (BattleRoleInfo)Copies.Of(new BattleRoleInfo
        {
            rolePos = Place,
            roleAttr = Attr,
            roleSkills = Attr.skills,
            roleBuffs = [.. States.Values],
            canSendCmd = canCommand,
            readyStatus = canCommand ? 2 : 1,
            rideAttr = Mount is { hp: > 0 } ? Mount : null,
            shieldAbsorb = Shield,
            skillRoleUseTimesInfo = UsesSoFar,
            noCapture = !IsWild,
        });
    }

    /// <summary>What changes from turn to turn.</summary>
    public BattleRoleInfo Change()
    {
        var change = new BattleRoleInfo
        {
            rolePos = Place,
            roleAttr = new()
            {
                rid = Attr.rid,
                roleType = Attr.roleType,
                name = Attr.name,
                hp = Attr.hp,
                hpMax = Attr.hpMax,
                mp = Attr.mp,
                mpMax = Attr.mpMax,
            },
            roleBuffs = [.. States.Values],
            skillRoleUseTimesInfo = UsesSoFar,
        };
        if (Player != null)
        {
            change.roleAttr.isRemoteWeapon = Attr.isRemoteWeapon;
            change.roleAttr.skillLimitInfo = Limits;
            change.roleSkills = Attr.skills;
        }

        return Emptied.Mark(change);
    }
}
