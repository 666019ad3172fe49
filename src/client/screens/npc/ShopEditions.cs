/*
 * Fills the store's detail panel whenever OnSelectNpcItem reports a good: name, a line for each
 * attribute and skill, the level to wear it and the description. _life keeps the subscription
 * until the component is destroyed, while _lines keeps the copied lines and ends before each new
 * good is shown.
 */
namespace Client;

/// <summary>In one edition the store lists what the chosen good does for its bearer.</summary>
public class UINpcCommonStore_qe : Component
{
    private const float LineHeight = 28;

    public UIImgHuanPi_qe huanPi_Qe;
    public Label txtName, txtInfo;
    public Node trans, Trans1, Trans2;
    public Image itemImg;

    private readonly Scope _life = new(), _lines = new();

    protected override void OnCreated()
    {
        // The template itself stays hidden; Show switches on its copies only.
        itemImg.SetActiveEx(false);
        _life.On(EventManager.OnSelectNpcItem, (good, _) => Show(good));
    }

    protected override void OnDestroyed()
    {
        _life.End();
        _lines.End();
    }

    private void Show(npcArgs good)
    {
        // Ended before the lookup, so lines of the last good don't stay when the item is unknown.
        _lines.End();
        if (Common.m_Configs.GetItemByID(good.itemId) is not { } item)
            return;
        UITool.ShowItemName(txtName, item);
        List<(string Name, string Value)> lines =
        [
            .. NetDataManager.Instance.GetItemAttributes(item).Select(a => (a.name, a.min == a.max ? $"{a.min}" : $"{a.min}~{a.max}")),
            .. item.skill.Select(s => (Text(TextId.SkillOfItem), DataManager.Instance.GetSkillName(s.skillId, s.skillLevel))),
        ];
        Trans1.Active = lines.Count > 0;
        // Three lines put Trans2 84 below Trans1, and none puts it in the same place, where Trans1
        // is then hidden.
        Trans2.Box!.Position = Trans1.Box!.Position - new Vector2(0, lines.Count * LineHeight);   // it may say who alone can wear it
        var level = UITool.LevelToWear(item, this.ShownRole());
        // Without a level the text would begin with an empty line, which TrimStart removes.
        txtInfo.Text = $"{level}\n{DataManager.Instance.GetItemDescriptionById(item.ID)}".TrimStart('\n');
        foreach (var (name, value) in lines)
        {
            var line = _lines.Copy(itemImg, trans);
            (line.Node.Children[0].Get<Label>()!.Text, line.Node.Children[1].Get<Label>()!.Text) = (name, value);
            line.SetActiveEx(true);
        }

        trans.Box!.SizeDelta = trans.Box.SizeDelta with { Y = lines.Count * LineHeight };
        Layout.Settle(trans);
    }
}

public class UIFamilyTime_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
