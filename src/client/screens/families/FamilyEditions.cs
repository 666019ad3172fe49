namespace Client;

// What other editions paint differently in the windows of teams and families.
public partial class UITeam_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIFamily_dlm : Component { public UIImgHuanPi_dlm huanPi_Dlm; }
public partial class UIFamilyPanel_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIFamilyApply_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIFamilyGift_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIFamilyGift_dlm : Component { public UIImgHuanPi_dlm huanPi_Dlm; }
public partial class UIFamilyManorPanel_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIFamilyVideo_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
