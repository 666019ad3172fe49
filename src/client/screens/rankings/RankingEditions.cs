namespace Client;

// What other editions paint differently in the windows of rankings and the melee.
public class UIMelee_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIBillboard_qe : BillboardEdition { public UIImgHuanPi_qe huanPi_Qe; }
public class UIBillboard_dlm : BillboardEdition { public UIImgHuanPi_dlm huanPi_Dlm; }

/// <summary>Arrows above and below lists, and others that point at titles from both sides.</summary>
public abstract class BillboardEdition : Component
{
    public Node up, down, up1, down1, up2, down2, up3, down3;

    protected override void OnCreated()
    {
        foreach (var node in new[] { up2, down2, up3, down3 })
            node.LocalAngles = new(0, 0, -90);
    }
}
