namespace Client;

// What other editions paint differently in the windows of activities.
public class UIActivity_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UILianCongHuoDong_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIMeiRiHuoYue_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIHuoDongLog_dlm : Component { public UIImgHuanPi_dlm huanPi_Dlm; }
