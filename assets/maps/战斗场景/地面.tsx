<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" name="地面" tilewidth="176" tileheight="88" tilecount="29" columns="0">
 <grid orientation="orthogonal" width="1" height="1"/>
 <tile id="0" type="石板甲">
  <properties>
   <property name="part" value="floor"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/石板甲.svg"/>
 </tile>
 <tile id="1" type="石板乙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/石板乙.svg"/>
 </tile>
 <tile id="2" type="石板丙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/石板丙.svg"/>
 </tile>
 <tile id="3" type="石板丁">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/石板丁.svg"/>
 </tile>
 <tile id="4" type="草地甲">
  <properties>
   <property name="part" value="floor"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/草地甲.svg"/>
 </tile>
 <tile id="5" type="草地乙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/草地乙.svg"/>
 </tile>
 <tile id="6" type="草地丙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/草地丙.svg"/>
 </tile>
 <tile id="7" type="黄土甲">
  <properties>
   <property name="part" value="floor"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/黄土甲.svg"/>
 </tile>
 <tile id="8" type="黄土乙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/黄土乙.svg"/>
 </tile>
 <tile id="9" type="黄土丙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/黄土丙.svg"/>
 </tile>
 <tile id="10" type="积雪甲">
  <properties>
   <property name="part" value="floor"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/积雪甲.svg"/>
 </tile>
 <tile id="11" type="积雪乙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/积雪乙.svg"/>
 </tile>
 <tile id="12" type="积雪丙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/积雪丙.svg"/>
 </tile>
 <tile id="13" type="流沙甲">
  <properties>
   <property name="part" value="floor"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/流沙甲.svg"/>
 </tile>
 <tile id="14" type="流沙乙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/流沙乙.svg"/>
 </tile>
 <tile id="15" type="流沙丙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/流沙丙.svg"/>
 </tile>
 <tile id="16" type="青砖甲">
  <properties>
   <property name="part" value="floor"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/青砖甲.svg"/>
 </tile>
 <tile id="17" type="青砖乙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/青砖乙.svg"/>
 </tile>
 <tile id="18" type="青砖丙">
  <properties>
   <property name="part" value="detail"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/青砖丙.svg"/>
 </tile>
 <tile id="19" type="锦毯">
  <properties>
   <property name="neverMirrored" type="bool" value="true"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/锦毯.svg"/>
 </tile>
 <tile id="20" type="木桥">
  <properties>
   <property name="neverMirrored" type="bool" value="true"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/木桥.svg"/>
 </tile>
 <tile id="21" type="溪水">
  <properties>
   <property name="deep" type="color" value="#ff3f8c94"/>
   <property name="part" value="water"/>
   <property name="shallow" type="color" value="#ff9cc8b0"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/溪水.svg"/>
 </tile>
 <tile id="22" type="荷塘">
  <properties>
   <property name="deep" type="color" value="#ff3f8c94"/>
   <property name="part" value="water"/>
   <property name="shallow" type="color" value="#ff9cc8b0"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/荷塘.svg"/>
 </tile>
 <tile id="23" type="冰窟">
  <properties>
   <property name="deep" type="color" value="#ff35608c"/>
   <property name="part" value="water"/>
   <property name="shallow" type="color" value="#ffc4e0ec"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/冰窟.svg"/>
 </tile>
 <tile id="24" type="熔岩">
  <properties>
   <property name="deep" type="color" value="#fff08c2c"/>
   <property name="part" value="water"/>
   <property name="shallow" type="color" value="#ff9c2c1c"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/熔岩.svg"/>
 </tile>
 <tile id="25" type="深涧">
  <properties>
   <property name="part" value="water"/>
   <property name="pit" value="山石"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/深涧.svg"/>
 </tile>
 <tile id="26" type="毒潭">
  <properties>
   <property name="deep" type="color" value="#ff5a4080"/>
   <property name="part" value="water"/>
   <property name="shallow" type="color" value="#ffa4b878"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/毒潭.svg"/>
 </tile>
 <tile id="27" type="蛛丝">
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/蛛丝.svg"/>
 </tile>
 <tile id="28" type="地坑">
  <properties>
   <property name="part" value="water"/>
   <property name="pit" value="砌石"/>
  </properties>
  <image width="176" height="88" source="../../pictures/UIResource/战场/地面/地坑.svg"/>
 </tile>
</tileset>
