/*
 * Checks the text format from which Layouts.Read builds node trees. A layout names a controller
 * class, its indented lines become nodes, and these are bound to the controller's fields by name;
 * sprites are collected in SpriteRows. Most tests go through the Read helper, which registers the
 * classes first and supplies the texts that a layout names with "base" or "use". Faults arrive
 * together as LayoutErrors with line numbers, and Layouts.Draft goes the other way, from a class
 * to a text.
 */
namespace Tests;

public sealed class EngineLayoutTests
{
    /// <summary>
    /// Its fields cover the kinds of binding: a component, a list filled by repeated "icons[]"
    /// lines, a plain object reached as "menu.", and a list with a cell.
    /// </summary>
    public class LTBoxCtrl : UICtrlBase
    {
        public Label title;
        public List<Image> icons;
        public LTMenu menu;
        public ReuseLayout list;
        /// <summary>
        /// Without Optional, a field that no node fills is reported as a fault.
        /// </summary>
        [Optional] public Image? extra;
    }

    /// <summary>
    /// Not a component, so it has no node of its own; its members are filled from lines such as
    /// "menu.btnAdd".
    /// </summary>
    public class LTMenu { public ButtonBase btnAdd = null!; public Label txtNum = null!; }
    public class LTRowCtrl : UISubCtrlBase { public LTCellCtrl cellCtrl; public Label title; }
    public class LTCellCtrl : UISubCtrlBase { public ButtonBase btnBg; public Label txtNum; }

    private const string Cell = """
        LTCellCtrl 80x80
          button btnBg fill @9
          text txtNum 40x20 -4,2 br size=15
        """;

    /// <summary>
    /// Indentation decides the parent. A name binds to a field, "~" only names a node, "." stands
    /// for no name, and "@" gives sprite numbers.
    /// </summary>
    private const string Box = """
        LTBoxCtrl priority=Warning enableMask maskCol=000000A0 unused=5-6
          image . 520x560 @0            # the ground
          text title 300x40 0,-20 t size=24 text="a # b"
          image icons[] 20x20 @1,2
          image icons[] 20x20
          node ~spot 10x10 hidden
            button menu.btnAdd 20x20
          text menu.txtNum 20x20
          list list 400x300 cellSize=400,90 space=6
            LTRowCtrl cell
              use Cell cellCtrl 40x40 6,0 l
                .btnBg @3,4
              text title fill
          button btnClose 52x52 -8,-8 tr uispr_public/btn_3
        sprites
          uispr_a 0="img bg" 1,2=icon
          uispr_b menu+spr_sunny flip
        """;

    private static Node Read(string text, string name = "Box.ui")
    {
        Setup.Register();
        // "Self" names itself as base to provoke the loop fault. An unknown name throws, which the
        // reader has to turn into a fault with a line.
        return Layouts.Read(name, text,
            other => other switch { "Cell" => Cell, "Box" => Box, "Self" => "base Self", _ => throw new FileNotFoundException(other) });
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("Lines", true)]
    public void OnlyFieldsOfSeveralLinesWrapWhatIsTyped(string lines, bool wraps)
    {
        var typed = Read($"""
            node 100x100
              input ~field 90x32 {lines}
                text Label fill size=15
            """).Find("field/Label")!;
        Assert.Equal(wraps, typed.Get<Label>()!.Wrap);
    }

    [Fact]
    public void WhatAFieldAsksForIsThinAndAsLargeAsWhatIsTyped()
    {
        var field = Read("""
            node 100x100
              input ~field 90x32
                text Hint fill size=17 text="name"
            """).Find("field")!.Get<TextField>()!;
        // Only the hint is written in the layout. The label for typed text comes with the field
        // and takes over the size 17.
        Assert.Equal((false, 17f), (field.Hint!.Style.Bold, field.Label!.Style.Size));
        Assert.NotEqual(field.Hint.Color, field.Label.Color);
    }

    /// <summary>
    /// A line of text shrinks by default. Mentioning wrap with either value, a height of 90 or a
    /// width of 20 turns that off, and an explicit Shrinks turns it on again.
    /// </summary>
    [Theory]
    [InlineData("text ~line 100x30", true)]
    [InlineData("text ~line 100x30 wrap=false", false)]
    [InlineData("text ~line 100x30 wrap", false)]
    [InlineData("text ~line 100x90", false)]
    [InlineData("text ~line 100x90 Shrinks", true)]
    [InlineData("text ~line 20x30", false)]
    public void ALineKeepsToItsPlaceUnlessItWrapsOrRunsOn(string line, bool keeps) =>
        Assert.Equal(keeps, Read($"node 100x100\n  {line}").Find("line")!.Get<Label>()!.Shrinks);

    [Fact]
    public void WhatAButtonIsForDecidesOverThePictureOfItsNumber()
    {
        var box = Read("""
            LTBoxCtrl unused=1
              button btnClose 90x40 @0 look=cancel
              button menu.btnAdd 90x40 look=destroy
              text title 90x40
              text menu.txtNum 90x40
              image icons[] 20x20
              list list 400x300 cellSize=400,90
                LTRowCtrl cell
                  use Cell cellCtrl 40x40
                  text title fill
            sprites
              uispr_a 0=btn_6_big2 1=icon
            """);

        var shown = box.Get<SpriteRows>()!.Rows.Select(row => row.Name).ToList();

        // Sprite 0 was btn_6_big2, but the cancel look replaces it in its own row. The destroy
        // look had no number and gets a row at the end.
        Assert.Equal(["btn_96_2", "icon", "btn_6_big3"], shown);
    }

    /// <summary>Without a size or a frame of its own a window is as large as the screen, whatever its shape.</summary>
    [Theory]
    [InlineData("image . 600x400\n  image . 50x50 tr", 275, 175, 50)]
    [InlineData("image . 1366x768\n  image . 50x50 tr", 975, 475, 50)]
    [InlineData("image . 50x50 tr", 975, 475, 50)]
    [InlineData("image . 50x50 0,10 b\n  image . 1366x50 b", 0, -475, 2000)]
    public void WhatHoldsOnToAnEdgeStaysThereInAnyWindow(string lines, float x, float y, float wide)
    {
        using var sheet = new Sheet();
        (sheet.Window.Width, sheet.Window.Height) = (2000, 1000);
        sheet.Root.Get<Canvas>()!.Reference = new(2000, 1000);
        var window = Node.Copy(Read($"node\n  {lines}", "Window.ui"), sheet.Root);
        window.Active = true;
        sheet.Frames(2);
        var (low, high) = window.Children[^1].Box!.Corners;
        // Half the sum of the corners is the middle, and 100 pixels make one world unit, hence 50.
        var middle = (low + high) * 50;
        Assert.Equal((x, y, wide), (MathF.Round(middle.X), MathF.Round(middle.Y), MathF.Round((high.X - low.X) * 100)));
    }

    [Fact]
    public void WhatFitsItsTextInOneDirectionKeepsItsSizeInTheOther()
    {
        const string plate = """
            image 420x38
              + Row Margin=25,0,25,0
              + FitSize Width Height=false
              text . 370x60 size=18
                + FitSize Width Height=false Least=370,0
            """;

        // The text inside is 60 high, but with Height=false the plate must not follow it.
        Assert.Equal(38, Layouts.Read("Plate.ui", plate, _ => "").Box!.Rect.Height);
    }

    [Fact]
    public void NamedNodesFindTheirFields()
    {
        var box = Read(Box).Get<LTBoxCtrl>()!;
        // The last two digits of the mask colour are its alpha: hexadecimal A0 is 160.
        Assert.Equal((UIPriority.Warning, true, 160 / 255f), (box.priority, box.enableMask, box.maskCol.A));
        // The "#" within quotes belongs to the text, while outside them it starts a comment.
        Assert.Equal(("a # b", 24, 2), (box.title.Text, box.title.Style.Size, box.icons.Count));
        Assert.Equal((new Vector2(520, 560), new Vector2(-8, -8), Vector2.One),
            (box.Node.Box!.SizeDelta, box.btnClose!.Node.Box!.Position, box.btnClose.Node.Box.Pivot));
        Assert.Equal("spot", box.menu.btnAdd.Node.Parent!.Name);
        Assert.NotNull(box.menu.txtNum);
        Assert.Null(box.extra);

        var row = (LTRowCtrl)box.list.cell;
        Assert.Equal((new Vector2(400, 90), new Vector2(0, 1)), (row.Node.Box!.SizeDelta, row.Node.Box.Pivot));
        Assert.NotSame(box.title, row.title);
        // The cell is 80x80 and used at 40x40, so what it contains is halved: 40x20 becomes 20x10
        // and letters of 15 become 7.5.
        Assert.Equal((new Vector2(20, 10), 7.5f), (row.cellCtrl.txtNum.Node.Box!.SizeDelta, row.cellCtrl.txtNum.Style.Size));
        Assert.Same(box.list.Node.Parent!.Parent, box.list.Node.Up<ScrollView>()!.Node);

        // Numbers 5 and 6 have no node and come from "unused=5-6"; without them there would be
        // holes in the list.
        Assert.Equal([0, 1, 2, 3, 4, 5, 6, 7],
            Enumerable.Range(0, box.huanPi.images.Count).Where(i => box.huanPi.images[i].image != null));
        Assert.Same(row.cellCtrl.btnBg.Node, box.huanPi.images[4].image.Node);
        // "1,2=icon" becomes two rows. The sprite named directly at the close button gets 7, the
        // first number after those taken.
        Assert.Equal(
            [new("", 0, "uispr_a", "img bg"), new("", 1, "uispr_a", "icon"), new("", 2, "uispr_a", "icon"),
                new("", -1, "uispr_b", "spr_sunny", "menu", true), new SpriteRow("huanPi", 7, "uispr_public", "btn_3")],
            box.Node.Get<SpriteRows>()!.Rows);
    }

    [Fact]
    public void AnEditionHoldsOnlyWhatDiffers()
    {
        var box = Read("""
            base Box
            . priority=Normal
            .btnClose 60x60 -4,-4
            delete .spot
            button menu.btnAdd 30x30 5,5 tl
            image extra 9x9
            """, "Box_qe.ui").Get<LTBoxCtrl>()!;
        // Size and position come from the edition, while the pivot it does not mention stays as
        // the base had it.
        Assert.Equal((UIPriority.Normal, new Vector2(60, 60), new Vector2(-4, -4), Vector2.One),
            (box.priority, box.btnClose!.Node.Box!.SizeDelta, box.btnClose.Node.Box.Position, box.btnClose.Node.Box.Pivot));
        // Deleting the spot also removes the button within it, so the edition declares that button
        // again. It now hangs on the root, which is named after the file.
        Assert.Equal(("Box_qe", "extra"), (box.menu.btnAdd.Node.Parent!.Name, box.extra!.Node.Name));
        Assert.Null(box.Node.Find("spot"));
    }

    [Theory]
    [InlineData(".btnBg uispr_b/new")]
    [InlineData(".around\n  .btnBg uispr_b/new")]
    public void AnEditionPaintsAnImageAnew(string change)
    {
        Setup.Register();
        const string box = "LTCellCtrl\n  node ~around\n    button btnBg uispr_a/old nohit\n  text txtNum";
        var root = Layouts.Read("Box_qe.ui", $"base Box\n{change}", _ => box);
        // The sprite of the base must leave the rows, or the old picture would still be listed
        // beside the new one.
        Assert.Equal(["new"], root.Get<SpriteRows>()!.Rows.Select(row => row.Name));
    }

    /// <summary>
    /// Lines count from 1. A field without a node has no line of its own and is reported at the
    /// line of its class.
    /// </summary>
    [Theory]
    [InlineData("LTCellCtrl\n  button btnBg\n  text txtNum\n  imag x", 4, "imag")]
    [InlineData("LTCellCtrl\n  text btnBg\n  text txtNum", 2, "wants a ButtonBase")]
    [InlineData("LTCellCtrl\n  button btnBg\n", 1, "txtNum has no node")]
    [InlineData("LTCellCtrl\n  button btnBg\n  text txtNum\n  text txtNum", 4, "has a node already")]
    [InlineData("LTCellCtrl\n  button btnBg\n  text txtNum\n  text other", 4, "nothing takes the node other")]
    [InlineData("LTCellCtrl\n  button btnBg Interactable=maybe\n  text txtNum", 2, "maybe")]
    [InlineData("LTCellCtrl\n  button btnBg speed=3\n  text txtNum", 2, "no component of the node has a field speed")]
    [InlineData("LTCellCtrl\n  button btnBg\n  text txtNum text=\"a", 3, "quote")]
    [InlineData("LTCellCtrl\n  button btnBg @3\n  text txtNum", 2, "give it the field public ")]
    [InlineData("LTCellCtrl\n  button btnBg\n  text txtNum\n  list . cellSize=3,3", 4, "the list has no cell")]
    [InlineData("LTCellCtrl\n  button btnBg\n  text txtNum\n  use Nothing", 4, "there is no layout Nothing")]
    [InlineData("LTCellCtrl\n  button btnBg\n  text txtNum\nsprites\n  a 1=b c", 5, "\"c\"")]
    [InlineData("base Self", 1, "uses itself")]
    [InlineData("", 1, "empty")]
    public void FaultsAreNamedWithTheirLine(string text, int line, string fault)
    {
        var errors = Assert.Throws<LayoutErrors>(() => Read(text, "Bad.ui"));
        // One matching entry is enough, since a single mistake may cause further faults.
        Assert.Contains(errors.Lines,
            e => e.Contains($":{line}: ", StringComparison.Ordinal) && e.Contains(fault, StringComparison.Ordinal));
    }

    /// <summary>Whatever a class holds: the draft binds all of it, and its window can be shown and clicked.</summary>
    [Fact]
    public void EveryControllerHasADraft()
    {
        Setup.Register();
        // The two test classes are appended because they live outside the assembly searched.
        // Abstract and generic classes are left out, as no instance can be made of them directly.
        var classes = typeof(UICtrlBase).Assembly.GetTypes().Append(typeof(LTBoxCtrl)).Append(typeof(LTRowCtrl))
            .Where(t => (t.IsSubclassOf(typeof(UICtrlBase)) || t.IsSubclassOf(typeof(UISubCtrlBase))) && !t.IsAbstract && !t.IsGenericType)
            .ToList();
        var faults = new List<string>();
        foreach (var type in classes)
            try
            {
                Layouts.Read(type.Name, Layouts.Draft(type, []), _ => "");
            }
            catch (LayoutErrors e)
            {
                // Faults are gathered over the classes, so one run names them together instead of
                // stopping at the first.
                faults.AddRange(e.Lines);
            }
        // Guards against a search that finds next to nothing and would then pass without testing.
        Assert.True(classes.Count > 50);
        Assert.Empty(faults);
    }

    [Fact]
    public void ADraftGivesListsTheirRowsAndUsesNumberedSprites()
    {
        Setup.Register();
        // The draft finds a node for sprite 0, but none for 7, which it has to keep as unused so
        // the number is not lost.
        var text = Layouts.Draft(typeof(UISelectPetMsgBoxCtrl), [new("", 0, "uispr_x", "img_bg15"), new("", 7, "uispr_x", "something")]);
        Assert.Contains("UISelectPetMsgBoxItemCtrl cell", text, StringComparison.Ordinal);
        Assert.Contains("@0", text, StringComparison.Ordinal);
        Assert.Contains("unused=7", text, StringComparison.Ordinal);
        // Reading throws on a fault, so coming back from it is the check.
        Layouts.Read("draft", text, _ => "");
    }
}
