namespace Client;

/// <summary>An edition in which the sign of the melee swells and shrinks while one is on.</summary>
public class UINewLuanDou_dlm : HomeEdition
{
    private const float Step = 0.01f, Smallest = 0.6f, Largest = 1;

    public UIImgHuanPi_dlm huanPi_Dlm;
    public Image imgEffect;
    public bool bScale;

    protected override void Begin() => Heard.Answer<NewRandomPkRec_GetRandomPkInfo.response>(melee => imgEffect.SetActiveEx(melee.isBegin));

    protected override void OnFrame()
    {
        if (!imgEffect.Node.Active)
            return;
        var scale = imgEffect.Node.LocalScale.X + (bScale ? Step : -Step);
        imgEffect.Node.LocalScale = new(scale);
        bScale = bScale ? scale < Largest : scale <= Smallest;
    }
}

public class UINewspaper_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
