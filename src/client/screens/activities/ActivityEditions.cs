namespace Client;

// What other editions paint differently in the windows of activities.
public partial class UIActivity_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UILianCongHuoDong_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIMeiRiHuoYue_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIHuoDongLog_dlm : Component { public UIImgHuanPi_dlm huanPi_Dlm; }
