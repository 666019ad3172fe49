/*
 * Pins down the wire format from the bottom up: packing of zeros, fields and their presence in
 * records, the catalogue of messages, and requests with their answers between two RpcEnds. An
 * RpcEnd remembers the sessions it has asked under, so in those tests the client must encode a
 * request before it can decode the answer.
 */
namespace Tests;

public class ProtocolTests
{
    [Theory]
    [InlineData("", "")]
    [InlineData("0000000000000000", "00")]
    [InlineData("0800000003000200" + "19000000aa010000", "51080302" + "3119aa01")]
    [InlineData("8a8a8a8a8a8a8a8a" + "8a8a8a8a8a8a8a8a", "ff01" + "8a8a8a8a8a8a8a8a" + "8a8a8a8a8a8a8a8a")]
    public void PackingDropsZerosAndKeepsFullGroups(string plain, string packed)
    {
        // Each group of 8 bytes becomes a mask of its nonzero bytes, lowest bit first, and then
        // those bytes. 0800000003000200 has them at 0, 4 and 6, so the mask is 1 + 16 + 64 = 0x51,
        // followed by 08 03 02. After ff comes the number of further full groups, here 01, and
        // then all the bytes as they are.
        var bytes = Convert.FromHexString(plain);
        Assert.Equal(packed, Convert.ToHexStringLower(ZeroPacking.Pack(bytes)));
        Assert.Equal(bytes, ZeroPacking.Unpack(Convert.FromHexString(packed)));
    }

    [Fact]
    public void ManyFullGroupsArePackedInSeveralRuns()
    {
        // The values run from 1 to 255 and are never 0, so all 700 groups are full. The byte after
        // ff can count at most 256 groups, which makes at least three runs.
        var bytes = Enumerable.Range(0, 8 * 700).Select(i => (byte)(i % 255 + 1)).ToArray();
        Assert.Equal(bytes, ZeroPacking.Unpack(ZeroPacking.Pack(bytes)));
    }

    [Fact]
    public void SettingAnyValueMakesAFieldPresentButEmptyListsDoNotTravel()
    {
        // Even 0, false, an empty text and null count as set. The check on the sender shows this
        // for the lists too; they are lost only on the way.
        var sent = new ItemInfo { bind = 0, transFlag = false, itemBoxPosTip = "", itemgems = [], skillSave = null };
        Assert.True(sent.HasItemgems && sent.HasSkillSave && !sent.HasItemId);

        var got = new ItemInfo(sent.encode());

        Assert.True(got.HasBind && got.HasTransFlag && got.HasItemBoxPosTip);
        Assert.False(got.HasItemgems || got.HasSkillSave || got.HasItemId);
        Assert.Empty(got.itemgems.OrEmpty());
    }

    [Fact]
    public void DecodingAgainForgetsPresenceAndKeepsValues()
    {
        var item = new ItemInfo { itemId = 5, overlay = 3 };
        // Decoding resets which fields are present but not what they hold: itemId is still 5
        // although HasItemId is false.
        item.decode(new ItemInfo { overlay = 7 }.encode());
        Assert.Equal((5, 7, false, true), (item.itemId, item.overlay, item.HasItemId, item.HasOverlay));
    }

    [Fact]
    public void UnknownFieldsAreSkipped()
    {
        // ItemInfo has no field 41: entries for 0, then a gap of 40, 41 as a value of three bytes, 42.
        var bytes = Convert.FromHexString("0400" + "0400" + "4f00" + "0000" + "0800" + "03000000" + "616263");
        // The first 0400 is the number of entries. An even entry holds its value as (n / 2) - 1,
        // so 0400 is 1 and 0800 is 3; the odd 4f00, which is 79, skips 40 fields; 0000 points to
        // the data, three bytes long.
        var item = new ItemInfo(bytes);
        Assert.Equal((1, 3), (item.itemIndex, item.inslayNum));
    }

    [Theory]
    [InlineData(2, "Package")]
    [InlineData(55, "ItemInfo")]
    [InlineData(235, "RoleAttr")]
    [InlineData(7, "NewPet_petRandAttrCale+response")]
    [InlineData(0, "Battle_BattleEscapeOver+request")]
    public void FieldCountsIncludeGaps(int count, string name) =>
        Assert.Equal(count,
            typeof(SprotoTypeBase).Assembly.GetType("SprotoType." + name)!.GetField("max_field_count")!.GetRawConstantValue());

    [Fact]
    public void MapsAreKeptByTheirFieldAndRefuseASecondRecordOfOneKey()
    {
        // The keys 1 and 2 don't travel. The receiver builds them from itemIndex, which the first
        // record lacks, so it lands under 0 and the second under 4.
        var list = new Item_ItemInfo.request { itemInfo = new() { [1] = new() { itemId = 9 }, [2] = new() { itemIndex = 4 } } };
        Assert.Equal([0, 4], new Item_ItemInfo.request(list.encode()).itemInfo.OrEmpty().Keys);

        // Key 3 keeps the sender's map valid, but the itemIndex repeats, so the clash shows only
        // when the receiver decodes it.
        list.itemInfo![3] = new() { itemIndex = 4 };
        Assert.Throws<SprotoException>(() => new Item_ItemInfo.request(list.encode()));
    }

    [Fact]
    public void ALaterRecordChangesOnlyWhatItCarries()
    {
        var role = new RoleAttr { name = "阿卓", hp = 50, sp = 7 };
        // A carried 0 replaces hp, because presence decides and not the value. sp is an exception:
        // it stays 7 although the later record carries 9.
        role.MergeFrom(new() { hp = 0, skills = [], sp = 9 });
        Assert.Equal(("阿卓", 0, 7, true), (role.name, role.hp, role.sp, role.HasSkills));
    }

    [Fact]
    public void TheCatalogueKnowsEveryMessageByTagAndByKey()
    {
        // Each class with a constant named Tag is a message, so one that the catalogue lacks makes
        // the two lists differ.
        var written = typeof(GateMessage).Assembly.GetTypes().Where(t => t.GetField("Tag") is { IsLiteral: true })
            .Select(t => t.Name).Order();
        Assert.Equal(written, Protocol.Instance.Entries.Select(e => e.Key.Name).Order());
        Assert.All(Protocol.Instance.Entries, e =>
        {
            Assert.Equal(e.Tag, e.Key.GetField("Tag")!.GetRawConstantValue());
            Assert.Same(e, Protocol.Instance[e.Key]);
            Assert.Equal((e.Tag, false), (e.NewRequest().MessageTag, e.NewRequest().IsAnswer));
        });
    }

    [Fact]
    public void AnswersFindTheirClassByTheSession()
    {
        RpcEnd client = new(), server = new();
        var (request, session) = server.Decode(client.Encode(new Role_RoleCreate.request { name = "小石" }, 12));
        Assert.Equal(("小石", 12L), (Assert.IsType<Role_RoleCreate.request>(request).name, session));

        var answer = server.Encode(new Role_RoleCreate.response { rid = 70000 }, session);
        // Decoded twice, since the first answer must not make the client forget the session.
        for (var i = 0; i < 2; i++)
            Assert.Equal(70000, Assert.IsType<Role_RoleCreate.response>(client.Decode(answer).Message).rid);

        // Without a session the message is no answer, so its class comes from its own type.
        var push = client.Decode(server.Encode(new Role_LoginComplete.request(), null));
        Assert.False(push.IsAnswer);
        Assert.IsType<Role_LoginComplete.request>(push.Message);
    }

    /// <summary>Somebody who plays for weeks asks millions of times.</summary>
    [Fact]
    public void AnswersThatCannotComeAnyMoreAreForgotten()
    {
        RpcEnd client = new(), server = new();
        for (var session = 0; session < 120_000; session++)
            client.Encode(new Role_RoleCreate.request(), session);
        // The last session is 119,999. One 39,999 back must still be known and one 59,999 back
        // must be gone, so the limit may lie anywhere between.
        Assert.NotNull(client.Decode(server.Encode(new Role_RoleCreate.response(), 80_000)).Message);
        Assert.Throws<SprotoException>(() => client.Decode(server.Encode(new Role_RoleCreate.response(), 60_000)));
    }

    [Fact]
    public void WrongSessionsAndUnknownMessagesAreErrors()
    {
        RpcEnd client = new(), server = new();
        client.Encode(new Role_RoleCreate.request(), 1);

        // Refused in turn: a session used twice, an answer to a session never asked under, an
        // answer without a session, an unknown type, and a package with neither type nor session.
        Assert.Throws<SprotoException>(() => client.Encode(new Role_RoleCreate.request(), 1));
        Assert.Throws<SprotoException>(() => client.Decode(server.Encode(new Role_RoleCreate.response(), 2)));
        Assert.Throws<SprotoException>(() => server.Encode(new Role_RoleCreate.response(), null));
        Assert.Throws<SprotoException>(() => client.Decode(ZeroPacking.Pack(new Package { type = 99999 }.encode())));
        Assert.Throws<SprotoException>(() => client.Decode(ZeroPacking.Pack(new Package().encode())));
    }

    [Fact]
    public void AnAnswerWithoutAClassBringsNoRecord()
    {
        RpcEnd client = new(), server = new();
        client.Encode(new WarOrder_RemoteSweepNpc.request(), 3);
        var answer = client.Decode(server.Encode(new WarOrder_RemoteSweepNpc.response(), 3));
        // The answer itself arrives without an error; only taking it apart into message and
        // session throws, as there is no message to hand out.
        Assert.Null(answer.Message);
        Assert.Throws<SprotoException>(() => { var (_, _) = answer; });
    }
}
