<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" name="障碍" tilewidth="176" tileheight="273" tilecount="60" columns="0">
 <grid orientation="orthogonal" width="1" height="1"/>
 <tile id="0" type="湖石">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="174" source="../../pictures/UIResource/战场/物件/湖石.svg"/>
 </tile>
 <tile id="1" type="卧石">
  <properties>
   <property name="part" value="stone"/>
  </properties>
  <image width="176" height="110" source="../../pictures/UIResource/战场/物件/卧石.svg"/>
 </tile>
 <tile id="2" type="残碑">
  <properties>
   <property name="part" value="post"/>
  </properties>
  <image width="176" height="174" source="../../pictures/UIResource/战场/物件/残碑.svg"/>
 </tile>
 <tile id="3" type="灌木">
  <properties>
   <property name="part" value="bush"/>
  </properties>
  <image width="176" height="107" source="../../pictures/UIResource/战场/物件/灌木.svg"/>
 </tile>
 <tile id="4" type="石灯">
  <properties>
   <property name="part" value="lamp"/>
  </properties>
  <image width="176" height="219" source="../../pictures/UIResource/战场/物件/石灯.svg"/>
 </tile>
 <tile id="5" type="荒石">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="132" source="../../pictures/UIResource/战场/物件/荒石.svg"/>
 </tile>
 <tile id="6" type="黑岩">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="132" source="../../pictures/UIResource/战场/物件/黑岩.svg"/>
 </tile>
 <tile id="7" type="洞石">
  <properties>
   <property name="part" value="stone"/>
  </properties>
  <image width="176" height="132" source="../../pictures/UIResource/战场/物件/洞石.svg"/>
 </tile>
 <tile id="8" type="雪石">
  <properties>
   <property name="part" value="stone"/>
  </properties>
  <image width="176" height="136" source="../../pictures/UIResource/战场/物件/雪石.svg"/>
 </tile>
 <tile id="9" type="冰柱">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="178" source="../../pictures/UIResource/战场/物件/冰柱.svg"/>
 </tile>
 <tile id="10" type="晶簇">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="179" source="../../pictures/UIResource/战场/物件/晶簇.svg"/>
 </tile>
 <tile id="11" type="魔晶">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="178" source="../../pictures/UIResource/战场/物件/魔晶.svg"/>
 </tile>
 <tile id="12" type="雪杉">
  <properties>
   <property name="part" value="bush"/>
  </properties>
  <image width="176" height="174" source="../../pictures/UIResource/战场/物件/雪杉.svg"/>
 </tile>
 <tile id="13" type="枯桩">
  <properties>
   <property name="part" value="bush"/>
  </properties>
  <image width="176" height="146" source="../../pictures/UIResource/战场/物件/枯桩.svg"/>
 </tile>
 <tile id="14" type="兽骨">
  <properties>
   <property name="part" value="stone"/>
  </properties>
  <image width="176" height="136" source="../../pictures/UIResource/战场/物件/兽骨.svg"/>
 </tile>
 <tile id="15" type="残旗">
  <properties>
   <property name="part" value="post"/>
  </properties>
  <image width="176" height="216" source="../../pictures/UIResource/战场/物件/残旗.svg"/>
 </tile>
 <tile id="16" type="风蚀岩">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="162" source="../../pictures/UIResource/战场/物件/风蚀岩.svg"/>
 </tile>
 <tile id="17" type="断柱">
  <properties>
   <property name="part" value="post"/>
  </properties>
  <image width="176" height="162" source="../../pictures/UIResource/战场/物件/断柱.svg"/>
 </tile>
 <tile id="18" type="红柳">
  <properties>
   <property name="part" value="bush"/>
  </properties>
  <image width="176" height="151" source="../../pictures/UIResource/战场/物件/红柳.svg"/>
 </tile>
 <tile id="19" type="竹丛">
  <properties>
   <property name="part" value="bush"/>
  </properties>
  <image width="176" height="200" source="../../pictures/UIResource/战场/物件/竹丛.svg"/>
 </tile>
 <tile id="20" type="火盆">
  <properties>
   <property name="part" value="lamp"/>
  </properties>
  <image width="176" height="215" source="../../pictures/UIResource/战场/物件/火盆.svg"/>
 </tile>
 <tile id="21" type="货箱">
  <properties>
   <property name="part" value="stone"/>
  </properties>
  <image width="176" height="141" source="../../pictures/UIResource/战场/物件/货箱.svg"/>
 </tile>
 <tile id="22" type="花坛">
  <properties>
   <property name="part" value="bush"/>
  </properties>
  <image width="176" height="130" source="../../pictures/UIResource/战场/物件/花坛.svg"/>
 </tile>
 <tile id="23" type="土墙">
  <properties>
   <property name="neverMirrored" type="bool" value="true"/>
   <property name="part" value="wall"/>
  </properties>
  <image width="176" height="125" source="../../pictures/UIResource/战场/物件/土墙.svg"/>
 </tile>
 <tile id="24" type="石墙">
  <properties>
   <property name="neverMirrored" type="bool" value="true"/>
   <property name="part" value="wall"/>
  </properties>
  <image width="176" height="125" source="../../pictures/UIResource/战场/物件/石墙.svg"/>
 </tile>
 <tile id="25" type="拒马">
  <properties>
   <property name="neverMirrored" type="bool" value="true"/>
   <property name="part" value="wall"/>
  </properties>
  <image width="176" height="144" source="../../pictures/UIResource/战场/物件/拒马.svg"/>
 </tile>
 <tile id="26" type="篱笆">
  <properties>
   <property name="neverMirrored" type="bool" value="true"/>
   <property name="part" value="wall"/>
  </properties>
  <image width="176" height="132" source="../../pictures/UIResource/战场/物件/篱笆.svg"/>
 </tile>
 <tile id="27" type="图腾">
  <properties>
   <property name="part" value="post"/>
  </properties>
  <image width="176" height="208" source="../../pictures/UIResource/战场/物件/图腾.svg"/>
 </tile>
 <tile id="28" type="石笋">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="169" source="../../pictures/UIResource/战场/物件/石笋.svg"/>
 </tile>
 <tile id="29" type="蛛卵">
  <properties>
   <property name="part" value="stone"/>
  </properties>
  <image width="176" height="135" source="../../pictures/UIResource/战场/物件/蛛卵.svg"/>
 </tile>
 <tile id="30" type="剑冢">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="182" source="../../pictures/UIResource/战场/物件/剑冢.svg"/>
 </tile>
 <tile id="31" type="经幢">
  <properties>
   <property name="part" value="post"/>
  </properties>
  <image width="176" height="196" source="../../pictures/UIResource/战场/物件/经幢.svg"/>
 </tile>
 <tile id="32" type="灯杆">
  <properties>
   <property name="part" value="lamp"/>
  </properties>
  <image width="176" height="229" source="../../pictures/UIResource/战场/物件/灯杆.svg"/>
 </tile>
 <tile id="33" type="货摊">
  <image width="176" height="162" source="../../pictures/UIResource/战场/物件/货摊.svg"/>
 </tile>
 <tile id="34" type="酒坛">
  <properties>
   <property name="part" value="stone"/>
  </properties>
  <image width="176" height="136" source="../../pictures/UIResource/战场/物件/酒坛.svg"/>
 </tile>
 <tile id="35" type="香炉">
  <properties>
   <property name="part" value="lamp"/>
  </properties>
  <image width="176" height="273" source="../../pictures/UIResource/战场/物件/香炉.svg"/>
 </tile>
 <tile id="36" type="兵器架">
  <image width="176" height="175" source="../../pictures/UIResource/战场/物件/兵器架.svg"/>
 </tile>
 <tile id="37" type="木人桩">
  <image width="176" height="159" source="../../pictures/UIResource/战场/物件/木人桩.svg"/>
 </tile>
 <tile id="38" type="大鼓">
  <image width="176" height="158" source="../../pictures/UIResource/战场/物件/大鼓.svg"/>
 </tile>
 <tile id="39" type="长幡">
  <properties>
   <property name="part" value="post"/>
  </properties>
  <image width="176" height="256" source="../../pictures/UIResource/战场/物件/长幡.svg"/>
 </tile>
 <tile id="40" type="水井">
  <image width="176" height="152" source="../../pictures/UIResource/战场/物件/水井.svg"/>
 </tile>
 <tile id="41" type="草垛">
  <properties>
   <property name="part" value="stone"/>
  </properties>
  <image width="176" height="142" source="../../pictures/UIResource/战场/物件/草垛.svg"/>
 </tile>
 <tile id="42" type="珊瑚">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="190" source="../../pictures/UIResource/战场/物件/珊瑚.svg"/>
 </tile>
 <tile id="43" type="海草">
  <properties>
   <property name="part" value="bush"/>
  </properties>
  <image width="176" height="250" source="../../pictures/UIResource/战场/物件/海草.svg"/>
 </tile>
 <tile id="44" type="明珠">
  <properties>
   <property name="part" value="lamp"/>
  </properties>
  <image width="176" height="200" source="../../pictures/UIResource/战场/物件/明珠.svg"/>
 </tile>
 <tile id="45" type="石俑">
  <properties>
   <property name="part" value="rock"/>
  </properties>
  <image width="176" height="236" source="../../pictures/UIResource/战场/物件/石俑.svg"/>
 </tile>
 <tile id="46" type="云柱">
  <properties>
   <property name="part" value="post"/>
  </properties>
  <image width="176" height="240" source="../../pictures/UIResource/战场/物件/云柱.svg"/>
 </tile>
 <tile id="47" type="殿柱">
  <properties>
   <property name="part" value="post"/>
  </properties>
  <image width="176" height="250" source="../../pictures/UIResource/战场/物件/殿柱.svg"/>
 </tile>
 <tile id="48" type="铜钟">
  <image width="176" height="222" source="../../pictures/UIResource/战场/物件/铜钟.svg"/>
 </tile>
 <tile id="50" type="宝座">
  <image width="176" height="204" source="../../pictures/UIResource/战场/物件/宝座.svg"/>
 </tile>
 <tile id="51" type="石棺">
  <properties>
   <property name="neverMirrored" type="bool" value="true"/>
  </properties>
  <image width="176" height="142" source="../../pictures/UIResource/战场/物件/石棺.svg"/>
 </tile>
 <tile id="52" type="绳栏">
  <properties>
   <property name="neverMirrored" type="bool" value="true"/>
  </properties>
  <image width="176" height="120" source="../../pictures/UIResource/战场/物件/绳栏.svg"/>
 </tile>
 <tile id="53" type="漩涡">
  <image width="176" height="88" source="../../pictures/UIResource/战场/物件/漩涡.svg"/>
 </tile>
 <tile id="54" type="藤牌">
  <image width="176" height="132" source="../../pictures/UIResource/战场/物件/藤牌.svg"/>
 </tile>
 <tile id="55" type="堂鼓">
  <image width="176" height="134" source="../../pictures/UIResource/战场/物件/堂鼓.svg"/>
 </tile>
 <tile id="56" type="柴垛">
  <image width="176" height="122" source="../../pictures/UIResource/战场/物件/柴垛.svg"/>
 </tile>
 <tile id="57" type="板车">
  <image width="176" height="160" source="../../pictures/UIResource/战场/物件/板车.svg"/>
 </tile>
 <tile id="58" type="晒架">
  <image width="176" height="166" source="../../pictures/UIResource/战场/物件/晒架.svg"/>
 </tile>
 <tile id="59" type="猪圈">
  <image width="176" height="148" source="../../pictures/UIResource/战场/物件/猪圈.svg"/>
 </tile>
 <tile id="60" type="石磨">
  <image width="176" height="128" source="../../pictures/UIResource/战场/物件/石磨.svg"/>
 </tile>
</tileset>
