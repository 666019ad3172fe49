namespace Client;

// Pictures that the windows have in one edition only.
public partial class UIPetRise_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIPetMelted_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIFeedMM_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIShouJi_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
