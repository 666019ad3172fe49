namespace Client;

// Pictures that the windows have in one edition only.
public class UIPetRise_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIPetMelted_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIFeedMM_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIShouJi_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
